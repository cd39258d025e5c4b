import { DocumentScreen } from '@/kit/viewers/DocumentScreen';

interface Params {
  pdfLink: string;
  /** Of the bill or payment; the saved copy is called so. */
  reference_num: string;
}

/** An invoice or a receipt. */
export class ViewInvoiceScreen extends DocumentScreen<Params> {
  static override sameFor = ({ pdfLink }: Partial<Params>) => pdfLink;
  protected pageName = 'Payment Details';

  protected get document() {
    const { pdfLink = '', reference_num = '' } = this.params;
    return { title: reference_num ? `#${reference_num}` : 'Document', name: reference_num, url: pdfLink };
  }
}
