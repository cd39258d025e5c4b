// Reads documents beside the page's own thread.
import 'pdfjs-dist/legacy/build/pdf.worker.mjs';
