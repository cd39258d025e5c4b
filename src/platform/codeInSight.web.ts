/** A test holds a code before the camera: `phone.scanner.read('WELCOME-HOME')`. */
export const scanner: { read: (text: string) => void } = { read: () => undefined };
