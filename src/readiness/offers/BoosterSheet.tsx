/*
 * Fills the shared sheet with a small table of rows, each leading to an exercise route, and a
 * button that only closes it. The sheet hands its body `open` and `dismiss`; the rows call the
 * first with their own route, the button calls the second.
 */
import { useTheme } from "react-native-paper";
import { AppButton } from "@/core/kit/AppButton";
import { EditorOptionGroup, EditorOptionRow } from "@/core/kit/EditorOptionRow";
import { appStrings } from "@/core/texts/appStrings";
import { OfferSheet, type OfferSheetProps } from "./OfferSheet";

const { booster: texts, items, quick, pairLabel } = appStrings.mentalExercises;

/**
 * `as const` keeps each route a literal, which lets it pass as the `/readiness/…` type that `open`
 * takes. The route is also the React key, so two rows must not share one.
 */
const WAYS = [
  {
    icon: "text-box-outline",
    label: texts.saveInterruption,
    value: items.mindDump.title,
    route: "/readiness/mind-dump",
  },
  { icon: "timer-outline", label: texts.calm, value: quick.heroTitle, route: "/readiness/quick-start" },
] as const;

/** Two ways back into a round that has stalled. */
export function BoosterSheet(props: OfferSheetProps) {
  const { colors } = useTheme();
  return (
    <OfferSheet {...props} subtitle={texts.body} title={texts.title}>
      {({ open, dismiss }) => (
        <>
          <EditorOptionGroup>
            {WAYS.map(({ route, ...row }) => (
              <EditorOptionRow
                {...row}
                accessibilityLabel={pairLabel(row.label, row.value)}
                key={route}
                onPress={() => open(route)}
              />
            ))}
          </EditorOptionGroup>
          <AppButton onPress={() => dismiss()} textColor={colors.onSurfaceVariant}>
            {texts.later}
          </AppButton>
        </>
      )}
    </OfferSheet>
  );
}
