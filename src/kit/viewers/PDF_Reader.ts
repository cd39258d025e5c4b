import { DocumentScreen } from './DocumentScreen';

interface Params {
  /** The document's title, and the name of the saved copy. */
  name: string;
  url: string;
}

/** A document from the web. */
export class PDF_Reader extends DocumentScreen<Params> {
  protected pageName = ['PDF READER', this.params.name ?? ''] as [string, string];

  protected get document() {
    const { name = '', url = '' } = this.params;
    return { title: name, name, url };
  }
}
