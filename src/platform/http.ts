/** A local file inside a multipart form. */
export interface FilePart {
  uri: string;
  type: string;
  name: string;
}

/** Sends a request. The browser's stand-in can cut the line for tests. */
export const send = (address: string, options: RequestInit): Promise<Response> => fetch(address, options);

/** React Native's forms take the reference of the file and read it while they are sent. */
export async function appendFile(form: FormData, field: string, file: FilePart): Promise<void> {
  form.append(field, file as unknown as Blob);
}

export const multipartHeaders: Record<string, string> = { 'Content-Type': 'multipart/form-data' };
