export function bubbleColors(dark: boolean) {
  return {
    /** Dense enough in the middle for the words to be read over a list. */
    film: dark ? "#173229" : "#F7FCFA",
    rim: dark ? "#7AB8A0" : "#8CC4B4",
    sheen: dark ? "#8FA6E0" : "#C7B5EC",
    border: dark ? "rgba(206,235,222,0.45)" : "rgba(255,255,255,0.95)",
    highlight: dark ? "rgba(255,255,255,0.4)" : "#FFFFFF",
    drop: dark ? "#A3C9B8" : "#6FAF9A",
  };
}
