import React from 'react';
import { EmptyState, Page } from './kit';
import { Screen } from './Screen';

/** Stands for every screen that isn't there yet. */
export class Placeholder extends Screen<Record<string, unknown>> {
  render() {
    const title = this.props.route.name.replace(/Screen$/, '').replace(/([a-z])([A-Z])/g, '$1 $2');
    return (
      <Page title={title} left="back" onLeft={this.back}>
        <EmptyState icon="repair" text="This part of the app is on its way." />
      </Page>
    );
  }
}
