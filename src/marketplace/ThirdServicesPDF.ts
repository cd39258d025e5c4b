import { DocumentScreen } from '@/kit/viewers/DocumentScreen';
import { fileName } from '@/platform/fileNames';

interface Params {
  /** A web address, or a file on the phone. */
  pdfLink: string;
  /** The brochure of a service that is offered; without it, one that is only being put into a form. */
  type?: 'public';
}

/** A brochure. */
export class ThirdServicesPDF extends DocumentScreen<Params> {
  protected pageName = 'ThirdServicesPDF';
  protected changes = true;

  protected get document() {
    const { pdfLink = '' } = this.params;
    return { name: fileName(pdfLink), url: pdfLink };
  }

  protected get isOwn() {
    return this.params.type !== 'public';
  }
}
