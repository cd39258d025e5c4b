import { getDocumentAsync } from 'expo-document-picker';
import { File } from 'expo-file-system';
import type { FilePart } from './http';

/** A document that the user chose, as a form sends it. */
export interface PickedDocument extends FilePart {
  /** In bytes. */
  size: number;
}

/** Lets the user choose a PDF and copies it into the app; nothing when it is called off. In a browser its own file dialog opens. */
export async function pickPdf(): Promise<PickedDocument | undefined> {
  const document = (await getDocumentAsync({ type: 'application/pdf', base64: false })).assets?.[0];
  if (!document) return undefined;
  const { uri, name, mimeType, size } = document;
  // Not every app that holds documents tells Android their size.
  return { uri, name, type: mimeType || 'application/pdf', size: size ?? new File(uri).size ?? 0 };
}
