/*
 * Shows what an allowance still holds: figures at the top, then the day's use, the prices of
 * extras and, on a full plan, the switch for automatic extra. `AllowancePanel` takes its top
 * figures from `usageFigures` and leaves out the parts that the allowance lacks. The video bar
 * shows the share that is left, while the day's bars show the share that is used.
 */
import { View } from "react-native";
import { type Allowance, DEFAULT_EXTRA_PRICES, isFullPlan } from "@/companion/wallet/allowance";
import { usageShare } from "@/companion/wallet/allowanceViews";
import { type Figure, FigureStrip } from "@/core/kit/FigureStrip";
import { SettingsGroup, SettingsRow } from "@/core/kit/SettingsRow";
import { space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { UsageBar } from "./UsageBar";
import { AutoExtraSwitch, UsageCard, UsageLine } from "./usageParts";
import { videoRenewal } from "./VideoAllowance";

const { wylaAllowance: texts, wylaCredit } = appStrings;
/**
 * The rows follow the key order of the default prices; each key also needs a title in
 * `texts.prices`.
 */
const PRICES = Object.keys(DEFAULT_EXTRA_PRICES) as (keyof Allowance["prices"])[];

export function usageFigures({ video, sample, extra }: Allowance): Figure[] {
  // Without `word` the accessibility label stays undefined.
  const figure = (label: string, amount: number, word?: (amount: number) => string): Figure => ({
    label,
    value: String(amount),
    accessibilityLabel: word && `${label}: ${word(amount)}`,
  });
  const { figures, usageMinutes } = texts;
  const last = figure(figures.extra, extra, wylaCredit.points);
  // Without video the strip has at most two figures: the sample's messages, if there is a sample,
  // and the extra, which comes last in each case.
  if (!video) return sample ? [figure(figures.sample, sample.messagesLeft), last] : [last];
  return [
    figure(figures.video, video.minutesLeft, usageMinutes),
    figure(figures.saved, video.saved, usageMinutes),
    last,
  ];
}

export function AllowancePanel({ allowance }: { allowance: Allowance }) {
  const { video, today, prices } = allowance;
  const renewal = video ? videoRenewal(video.renewsAt) : "";
  return (
    <>
      <UsageCard footer={renewal}>
        <FigureStrip figures={usageFigures(allowance)} />
        {video ? (
          <UsageBar
            share={usageShare(video.minutesLeft, video.monthly)}
            label={texts.joined(texts.videoLeft(video.minutesLeft), renewal)}
          />
        ) : null}
      </UsageCard>
      {today ? (
        <UsageCard label={texts.today} footer={texts.fairUse}>
          <DayBar label={texts.bars.chat} share={usageShare(today.chatUsed, today.chatLimit)} />
          <DayBar label={texts.bars.cards} share={usageShare(today.cardSetsUsed, today.cardSetsLimit)} />
        </UsageCard>
      ) : null}
      <SettingsGroup label={texts.extraLabel} footer={texts.extraRule}>
        {PRICES.map((name) => (
          <SettingsRow key={name} title={texts.prices[name]} value={wylaCredit.points(prices[name])} />
        ))}
      </SettingsGroup>
      {isFullPlan(allowance.plan) ? <AutoExtraSwitch texts={texts} /> : null}
    </>
  );
}

/**
 * Turns warm once the share reaches 1, that is, when the day's limit is used up. The spoken label
 * has whole percents: a share of 0.456 is read as 46.
 */
function DayBar({ label, share }: { label: string; share: number }) {
  return (
    <View style={{ gap: space.xxs }}>
      <UsageLine>{label}</UsageLine>
      <UsageBar
        share={share}
        warm={share >= 1}
        label={texts.barAccessibility(label, Math.round(share * 100))}
      />
    </View>
  );
}
