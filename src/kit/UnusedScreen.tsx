import { EmptyState, Page } from '.';
import { Screen } from '@/core/Screen';

/** Stands for the routes that the app knows and nothing opens. */
export class UnusedScreen extends Screen<Record<string, unknown>> {
  render() {
    return (
      <Page left="back" onLeft={this.back}>
        <EmptyState text="There is nothing here." />
      </Page>
    );
  }
}
