import React from 'react';
import { ScrollView, Text } from 'react-native';
import { GlobalWorkerOptions, getDocument } from 'pdfjs-dist/legacy/build/pdf.mjs';

// A copy of pdfjs-dist's worker lies in public/.
GlobalWorkerOptions.workerSrc = '/pdf.worker.min.mjs';

interface State {
  pages: string[];
  error?: string;
}
export class PdfView extends React.Component<{ uri: string }, State> {
  state: State = { pages: [] };
  async componentDidMount() {
    try {
      const doc = await getDocument(this.props.uri).promise;
      for (let n = 1; n <= doc.numPages; n++) {
        const page = await doc.getPage(n);
        const viewport = page.getViewport({ scale: 1.5 });
        const canvas = document.createElement('canvas');
        canvas.width = viewport.width;
        canvas.height = viewport.height;
        await page.render({ canvas, viewport }).promise;
        this.setState((s) => ({ pages: [...s.pages, canvas.toDataURL('image/png')] }));
      }
    } catch (e) {
      this.setState({ error: String(e) });
    }
  }
  render() {
    return (
      <ScrollView testID="pdf">
        {this.state.error ? <Text>{this.state.error}</Text> : null}
        {this.state.pages.map((src, i) => (
          <img key={i} src={src} alt={`Page ${i + 1}`} style={{ width: '100%' }} />
        ))}
      </ScrollView>
    );
  }
}
