/** The phone's gestures settle between themselves whose the finger is. */
export function holdPageWhileDragging(_isDragging: () => boolean): () => void {
  return () => {};
}
