import { Screen, type ScreenState } from '@/core/Screen';
import { PdfView } from '../PdfView';
import { Page } from '..';
import { openOptions, type PdfFile } from './downloadDocument';

/** A document over the whole screen, to read and to take along. Its screens say which one. */
export abstract class DocumentScreen<Params extends object> extends Screen<Params, ScreenState> {
  state: ScreenState = {};

  protected abstract get document(): PdfFile & { title?: string };
  /** It is a file of the user's own, which needn't be taken along. */
  protected get isOwn(): boolean {
    return false;
  }
  /** It may be another one under the same address by now. */
  protected changes = false;

  private download = () => this.oneAtATime(() => openOptions(this, this.document));

  render() {
    const { url, title } = this.document;
    return (
      <Page
        title={title}
        left="back"
        onLeft={this.back}
        right={this.isOwn ? undefined : { icon: 'download', label: 'Download', onPress: this.download }}
        loading={this.state.bln_Loading}
      >
        <PdfView uri={url} own={this.isOwn} changes={this.changes} />
      </Page>
    );
  }
}
