import type { PDFDocumentLoadingTask, PDFDocumentProxy, PDFWorker } from 'pdfjs-dist';
import React from 'react';
import { ActivityIndicator, FlatList, View, type LayoutChangeEvent } from 'react-native';
import { isWebAddress } from '@/core/helpers/webAddress';
import { NotLoaded } from './NotLoaded';
import { brandColours } from './theme';
import type { PdfProps } from './PdfView';

let worker: PDFWorker | undefined;

/**
 * The reader is large and seldom needed: it is fetched with the first document. All documents share its worker,
 * which would end with the first one that closes if each had it for itself.
 */
async function openDocument(url: string): Promise<PDFDocumentLoadingTask> {
  const reader = await import('pdfjs-dist/legacy/build/pdf.mjs');
  worker ??= reader.PDFWorker.create({ port: new Worker(new URL('./pdfWorker', window.location.href)) });
  return reader.getDocument({ url, worker });
}

interface State {
  document?: PDFDocumentProxy;
  failed?: boolean;
  width: number;
}

/** Shows the pages of a document one under another. */
export class PdfView extends React.Component<PdfProps, State> {
  state: State = { width: 0 };
  private task?: PDFDocumentLoadingTask;
  private gone = false;

  private get isBlank() {
    return !this.props.own && !isWebAddress(this.props.uri);
  }

  componentDidMount() {
    if (!this.isBlank) void this.load();
  }

  private load = async () => {
    try {
      this.task = await openDocument(this.props.uri);
      const document = await this.task.promise;
      if (!this.gone) this.setState({ document, failed: false });
    } catch (error) {
      console.warn('The document could not be shown', error);
      if (!this.gone) this.setState({ failed: true });
    }
  };

  componentWillUnmount() {
    this.gone = true;
    void this.task?.destroy();
  }

  private measure = ({ nativeEvent: { layout } }: LayoutChangeEvent) => this.setState({ width: layout.width });

  render() {
    const { document, failed, width } = this.state;
    if (this.isBlank) return null;
    if (failed) return <NotLoaded text="The document could not be shown." onRetry={this.load} />;
    return (
      <View style={{ flex: 1 }} onLayout={this.measure}>
        {document && width ? (
          <FlatList
            data={Array.from({ length: document.numPages }, (_, index) => index + 1)}
            keyExtractor={String}
            initialNumToRender={2}
            windowSize={5}
            renderItem={({ item }) => <PdfPage document={document} number={item} width={width} />}
          />
        ) : (
          <ActivityIndicator size="large" color={brandColours().accent} style={{ flex: 1 }} />
        )}
      </View>
    );
  }
}

interface PageProps {
  document: PDFDocumentProxy;
  number: number;
  width: number;
}

function PdfPage({ document, number, width }: PageProps) {
  const canvas = React.useRef<HTMLCanvasElement>(null);
  React.useEffect(() => {
    let stop = () => undefined as void;
    let gone = false;
    const draw = async () => {
      const page = await document.getPage(number);
      const element = canvas.current;
      if (gone || !element) return;
      const scale = (width * window.devicePixelRatio) / page.getViewport({ scale: 1 }).width;
      const viewport = page.getViewport({ scale });
      Object.assign(element, { width: viewport.width, height: viewport.height });
      const task = page.render({ canvas: element, viewport });
      stop = () => task.cancel();
      await task.promise;
    };
    draw().catch((error: unknown) => {
      if (!gone) console.warn(`Page ${number} could not be drawn`, error);
    });
    return () => {
      gone = true;
      stop();
    };
  }, [document, number, width]);
  return (
    <canvas
      ref={canvas}
      role="img"
      aria-label={`Page ${number}`}
      style={{ display: 'block', width, minHeight: width * 1.4, marginBottom: 8, background: 'white' }}
    />
  );
}
