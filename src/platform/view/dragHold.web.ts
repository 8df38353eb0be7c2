/**
 * A browser would scroll the list under a finger that drags what holds the list, and press the
 * button on which the finger is lifted.
 */
export function holdPageWhileDragging(isDragging: () => boolean): () => void {
  let hasDragged = false;
  function handleStart() {
    hasDragged = false;
  }
  function handleMove(event: Event) {
    if (!isDragging()) return;
    hasDragged = true;
    if (event.type === "touchmove" && event.cancelable) event.preventDefault();
  }
  function handleClick(event: MouseEvent) {
    // A finger's drag ends in no click, and the next one may come from the keyboard.
    if (!hasDragged || event.detail === 0) return;
    hasDragged = false;
    event.preventDefault();
    event.stopPropagation();
  }
  document.addEventListener("pointerdown", handleStart, true);
  document.addEventListener("pointermove", handleMove);
  document.addEventListener("touchmove", handleMove, { passive: false });
  document.addEventListener("click", handleClick, true);
  return () => {
    document.removeEventListener("pointerdown", handleStart, true);
    document.removeEventListener("pointermove", handleMove);
    document.removeEventListener("touchmove", handleMove);
    document.removeEventListener("click", handleClick, true);
  };
}
