/*
 * Shows the balance in points beneath its mark, read out as one group with one label; an unknown
 * balance appears as a dash and gets a label of its own.
 */
import { StyleSheet, View } from "react-native";
import { isLowPoints, type PointCosts } from "@/companion/wallet/pointCosts";
import { space, typeRoles } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { UsageLine } from "./usageParts";
import { WylaPointMark } from "./WylaPointMark";

const texts = appStrings.wylaCredit;

export function WylaCreditFigure({ balance, points }: { balance: number | null; points: PointCosts }) {
  // A negative balance is shown as 0, so -3 reads like an empty wallet, while the low mark below
  // is judged by the raw -3.
  const amount = balance === null ? null : texts.points(Math.max(0, balance));
  return (
    <View
      accessible
      role="group"
      aria-label={amount ? texts.balance(amount) : texts.balanceUnknown}
      style={styles.column}
    >
      <WylaPointMark size={36} low={balance !== null && isLowPoints(balance, points)} />
      <UsageLine style={styles.amount}>{amount ?? "—"}</UsageLine>
    </View>
  );
}

const styles = StyleSheet.create({
  column: { alignItems: "center", gap: space.xs },
  amount: { ...typeRoles.heading, fontSize: 30, lineHeight: 44, textAlign: "center" },
});
