import React from 'react';
import { Page } from '@/core/kit';
import { Screen, type ScreenState } from '@/core/Screen';
import { openOptions } from '@/core/viewers/documents';
import { fileName } from '@/platform/fileNames';
import { PdfView } from '@/platform/PdfView';

interface Params {
  /** A web address, or a file on the phone. */
  pdfLink: string;
  /** The brochure of a service that is offered can be taken along; one that is only being put into a form can't. */
  type?: 'public';
}

/** A brochure over the whole screen. */
export class ThirdServicesPDF extends Screen<Params, ScreenState> {
  protected pageName = 'ThirdServicesPDF';
  state: ScreenState = {};

  private get pdfLink() {
    return this.params.pdfLink ?? '';
  }

  private download = () => this.oneAtATime(() => openOptions(this, { url: this.pdfLink, name: fileName(this.pdfLink) }));

  render() {
    const isPublic = this.params.type === 'public';
    return (
      <Page
        left="back"
        onLeft={this.back}
        right={isPublic ? { icon: 'download', label: 'Download', onPress: this.download } : undefined}
        loading={this.state.bln_Loading}
      >
        <PdfView uri={this.pdfLink} own={!isPublic} changes />
      </Page>
    );
  }
}
