type Tone = "success" | "missed" | "rest" | "unrecorded";

const LIGHT = {
  success: { background: "#D6EEDF", foreground: "#195B36", border: "#39855A" },
  missed: { background: "#FFF1C2", foreground: "#785800", border: "#B38C2C" },
  rest: { background: "#F0F1F2", foreground: "#858A90", border: "#DFE2E5" },
  unrecorded: { background: "#F6F7F8", foreground: "#4B525B", border: "#858D97" },
};

const DARK: typeof LIGHT = {
  success: { background: "#214F3A", foreground: "#B8F1CA", border: "#62AF80" },
  missed: { background: "#4B401D", foreground: "#FFE7A1", border: "#AA8E43" },
  rest: { background: "#242629", foreground: "#92969C", border: "#36393E" },
  unrecorded: { background: "#30343B", foreground: "#E1E4E8", border: "#8B939F" },
};

/** A miss is amber, never red: it is a part of the way, not an error. */
export function habitChoiceColors(theme: { dark: boolean }, tone: Tone = "success") {
  const colors = theme.dark ? DARK : LIGHT;
  return colors[tone] ?? colors.unrecorded;
}
