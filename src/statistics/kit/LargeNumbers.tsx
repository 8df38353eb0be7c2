import { useTheme } from "react-native-paper";
import { AppText } from "@/core/look/AppText";
import { displayText } from "@/core/look/displayText";
import { fontFamilies } from "@/core/look/theme";

/** "< 1" keeps its direction marks in its own run. */
const NUMBER = /(\u2066?< 1\u2069?|\d+)/;

const SIZES = {
  hero: { number: 44, word: 18, lineHeight: 60 },
  metric: { number: 28, word: 16, lineHeight: 40 },
};

/** One line of Arabic whose numbers stand out. It is one text, so that its runs keep their order. */
export function LargeNumbers({ text, size }: { text: string; size: keyof typeof SIZES }) {
  const { colors } = useTheme();
  const { number, word, lineHeight } = SIZES[size];
  const large = { color: colors.primary, fontFamily: fontFamilies.bold, fontSize: number, lineHeight };
  // Bound before it is split: a number and its word end up in different runs.
  const runs = String(displayText(text)).split(NUMBER);
  return (
    <AppText style={{ color: colors.onSurfaceVariant, fontSize: word, lineHeight }}>
      {runs.map((run, index) =>
        index % 2 === 0 ? (
          run
        ) : (
          <AppText key={index} style={large}>
            {run}
          </AppText>
        ),
      )}
    </AppText>
  );
}
