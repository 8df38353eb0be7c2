/*
 * Shows a wallet that counts in a usage budget: what is left of the plan, any extra beyond it and
 * the latest paid charges. `UsageBudgetPanel` hands the same budget to `Remaining` and `Charges`,
 * which turn its micros into percentages or an estimate of messages. Amounts thus appear as shares
 * and never as raw micros.
 */
import { StyleSheet, View } from "react-native";
import {
  messagesEstimate,
  paidCharges,
  periodLimit,
  planRemainingPercent,
  planShare,
  renewsMonthly,
  type UsageBudget,
  usagePercent,
} from "@/companion/wallet/usageBudget";
import { SettingsGroup, SettingsRow } from "@/core/kit/SettingsRow";
import { space, typeRoles } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { UsageBar } from "./UsageBar";
import { AutoExtraSwitch, UsageCard, UsageLine } from "./usageParts";

const texts = appStrings.wylaUsageBudget;
const { date } = appStrings.wylaAllowance;
/**
 * Inclusive: at 15 percent the bar is warm, at 16 it isn't.
 */
const WARM_FROM_PERCENT = 15;
const LISTED_CHARGES = 20;

export function UsageBudgetPanel({ usage }: { usage: UsageBudget }) {
  const { plan, extraMicros, referenceMicros } = usage;
  // The rule about rollover is added just for a budget that renews monthly, the same test by which
  // `monthLines` decides whether to show anything.
  const rule = renewsMonthly(usage) ? `${texts.description} ${texts.rolloverRule}` : texts.description;
  return (
    <View>
      <UsageCard label={texts.planTitle[plan]} footer={rule}>
        {plan === "none" ? null : <Remaining usage={usage} />}
      </UsageCard>
      {extraMicros > 0 ? (
        <>
          <UsageCard label={texts.extra} footer={texts.extraRule}>
            <UsageLine>{texts.extraLeft(usagePercent(extraMicros, referenceMicros))}</UsageLine>
          </UsageCard>
          <AutoExtraSwitch texts={texts} />
        </>
      ) : null}
      <Charges usage={usage} />
    </View>
  );
}

/**
 * Leads with the estimated number of messages if there is one, and otherwise with the bare
 * percentage. The bar divides the current amount by the period's limit itself; should that limit
 * be zero, `UsageBar` draws it empty.
 */
function Remaining({ usage }: { usage: UsageBudget }) {
  const percent = planRemainingPercent(usage);
  const estimate = messagesEstimate(usage);
  const label = texts.remaining(percent);
  return (
    <>
      {estimate === null ? (
        <View accessible role="group" aria-label={label} style={styles.figureLine}>
          <UsageLine style={styles.figure}>{`${percent}%`}</UsageLine>
          <UsageLine muted>{texts.left}</UsageLine>
        </View>
      ) : (
        <View
          accessible
          role="group"
          aria-label={`${texts.messagesLeft(estimate)}. ${texts.messagesEstimate(percent)}`}
        >
          <UsageLine style={styles.estimate}>{texts.messagesLeft(estimate)}</UsageLine>
          <UsageLine muted>{texts.messagesEstimate(percent)}</UsageLine>
        </View>
      )}
      <UsageBar
        share={usage.currentMicros / periodLimit(usage)}
        warm={percent <= WARM_FROM_PERCENT}
        label={label}
      />
      {monthLines(usage).map((line) => (
        <UsageLine key={line} muted>
          {line}
        </UsageLine>
      ))}
    </>
  );
}

/**
 * Gives up to two lines, the renewal date and the rollover. A budget without a renewal date and
 * with nothing rolled over gives none. The texts also serve as React keys, so they have to differ
 * from each other.
 */
function monthLines(usage: UsageBudget): string[] {
  if (!renewsMonthly(usage)) return [];
  const { renewsAt, rolloverMicros, rolloverExpiresAt } = usage;
  const percent = usagePercent(rolloverMicros, usage.referenceMicros);
  // The rollover is named with its expiry date if it has one, and else by its amount alone.
  const rollover = rolloverExpiresAt
    ? texts.rollover(percent, date(rolloverExpiresAt))
    : texts.rolloverAmount(percent);
  return [...(renewsAt ? [texts.renews(date(renewsAt))] : []), ...(rolloverMicros > 0 ? [rollover] : [])];
}

function Charges({ usage }: { usage: UsageBudget }) {
  // Cut after the paid charges are picked out, so others don't take up places in the list. The
  // order is the one `paidCharges` returns.
  const charges = paidCharges(usage).slice(0, LISTED_CHARGES);
  if (charges.length === 0) {
    return (
      <UsageCard label={texts.history} footer={texts.operationRule}>
        <UsageLine muted>{texts.emptyHistory}</UsageLine>
      </UsageCard>
    );
  }
  // Each entry names its day and its share of the plan. `at` is turned into an ISO string first,
  // because `date` is given strings here. A feature other than the two named gets the general
  // icon.
  return (
    <SettingsGroup label={texts.history} footer={texts.operationRule}>
      {charges.map(({ id, feature, at, charge }) => (
        <SettingsRow
          key={id}
          icon={
            feature === "wyla_workflow"
              ? "message-text-outline"
              : feature === "wyla_cards"
                ? "cards-outline"
                : "creation"
          }
          title={texts.activity(feature)}
          description={texts.entry(
            date(new Date(at).toJSON()),
            texts.consumed(planShare(charge, usage), texts.shareOf[usage.plan]),
          )}
        />
      ))}
    </SettingsGroup>
  );
}

/**
 * The percentage is set from left to right, which keeps the sign after the digits in a line that
 * is laid out in reverse.
 */
const styles = StyleSheet.create({
  figureLine: { alignItems: "baseline", flexDirection: "row-reverse", gap: space.xs },
  figure: { ...typeRoles.heading, fontSize: 28, lineHeight: 40, writingDirection: "ltr" },
  estimate: { ...typeRoles.heading, fontSize: 22, lineHeight: 34 },
});
