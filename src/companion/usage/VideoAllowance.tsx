/*
 * Shows how many video minutes are left, with saved and extra minutes where there are any, and
 * compares them with what a chosen video needs. The figures come from `videoAllowanceView`;
 * `videoRenewal` words the renewal and is shared with the allowance panel.
 */
import { StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import type { Allowance } from "@/companion/wallet/allowance";
import { videoAllowanceView } from "@/companion/wallet/allowanceViews";
import { space, typeRoles } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { UsageBar } from "./UsageBar";
import { UsageLine } from "./usageParts";

const texts = appStrings.wylaAllowance;

/**
 * Without a date the text says that the minutes renew with the plan.
 */
export function videoRenewal(renewsAt: string | null): string {
  return renewsAt ? texts.renewsOn(texts.date(renewsAt)) : texts.renewsWithPlan;
}

/** The minutes of video that are left, beside those that a chosen video needs. */
export function VideoAllowance({
  allowance,
  minutesNeeded = null,
}: {
  allowance: Allowance;
  minutesNeeded?: number | null;
}) {
  const { colors } = useTheme();
  // `short` is null when nothing is lacking. Otherwise it warms the bar and fills the live region,
  // which is rendered in both cases.
  const { left, share, saved, extra, renewsAt, short } = videoAllowanceView(allowance, minutesNeeded);
  const label = texts.joined(texts.videoLeft(left), videoRenewal(renewsAt));
  // Amounts of zero leave false in the list, which the rendering skips. The first line is also the
  // bar's spoken label.
  const lines = [label, saved > 0 && texts.videoSaved(saved), extra > 0 && texts.videoExtra(extra)];
  return (
    <View style={styles.column}>
      {minutesNeeded === null ? null : (
        <UsageLine style={[styles.line, typeRoles.label]}>{texts.videoLength(minutesNeeded)}</UsageLine>
      )}
      <UsageBar share={share} warm={short !== null} label={label} />
      {lines.map(
        (line) =>
          line && (
            <UsageLine key={line} muted style={styles.line}>
              {line}
            </UsageLine>
          ),
      )}
      <View aria-live="polite">
        {short === null ? null : (
          <UsageLine style={[styles.line, { color: colors.tertiary }]}>{texts.videoShort(short)}</UsageLine>
        )}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({ column: { gap: space.xxs }, line: { fontSize: 14, lineHeight: 21 } });
