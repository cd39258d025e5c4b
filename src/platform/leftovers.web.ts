/** Documents are the browser's, and it lets no page forget what others keep. */
export async function forgetLeftovers(): Promise<void> {}
