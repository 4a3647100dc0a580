// A page neither learns of screenshots nor can prevent them.

export function onScreenshot(_listener: () => void): () => void {
  return () => {};
}

export function setContentProtected(_isProtected: boolean): Promise<void> {
  return Promise.resolve();
}
