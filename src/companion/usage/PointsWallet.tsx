/*
 * Shows the balance in points, how it divides into allowance and purchased points, and what each
 * kind of request costs. The figures come from the shared companion state, while
 * `useWalletRefresh` supplies the status and the retry. The offer to refresh appears when there is
 * no balance or the last refresh failed.
 */
import { useSmartWyla } from "@/companion/store/SmartWylaProvider";
import { RECITE_BLOCK } from "@/companion/wallet/pointCosts";
import { SettingsGroup, SettingsRow } from "@/core/kit/SettingsRow";
import { appStrings } from "@/core/texts/appStrings";
import { UsageCard } from "./usageParts";
import { RefreshOffer, useWalletRefresh } from "./WalletPage";
import { WylaCreditFigure } from "./WylaCreditFigure";

const texts = appStrings.wylaCredit;
const { costs } = texts;
/**
 * Used just in the footer's rule, where the wallet names no monthly grant or cap of its own.
 */
const USUAL_GRANT = { monthly: 400, cap: 500 };

/** The balance and the prices of a wallet that counts in points. */
export function PointsWallet() {
  const { balance, points, grants, voice } = useSmartWyla();
  const { status, refresh } = useWalletRefresh();
  const loading = status === "loading";
  // The default turns an undefined amount, as when `grants` is missing, into null and so into a
  // dash. Zero is a real amount and is shown as points. After a failed refresh both rows show the
  // dash, even if older amounts are at hand.
  const part = (amount: number | null = null) =>
    amount === null || status === "failed" ? "—" : texts.points(amount);
  // The one row for cards spans all their sources. With text at 5, PDF at 10, a short video at 8
  // and a long one at 20, it reads 5 to 20.
  const low = Math.min(points.cardsText, points.cardsPdf, points.videoShort);
  const high = Math.max(points.cardsText, points.cardsPdf, points.videoLong);
  return (
    <>
      <UsageCard>
        <WylaCreditFigure balance={balance} points={points} />
        {balance === null || status === "failed" ? (
          <RefreshOffer
            text={loading ? texts.balanceLoading : texts.balanceUnavailable}
            loading={loading}
            onPress={refresh}
          />
        ) : null}
      </UsageCard>
      <SettingsGroup label={texts.balanceDetailsLabel}>
        <SettingsRow title={texts.allowanceBalanceLabel} value={part(grants?.allowance)} />
        <SettingsRow title={texts.permanentBalanceLabel} value={part(grants?.purchased)} />
      </SettingsGroup>
      <SettingsGroup
        label={texts.costsLabel}
        footer={texts.monthlyRule(grants?.monthly ?? USUAL_GRANT.monthly, grants?.cap ?? USUAL_GRANT.cap)}
      >
        <SettingsRow title={costs.request} value={texts.points(points.text)} />
        <SettingsRow title={costs.image} value={texts.points(points.image)} />
        {voice ? <SettingsRow title={costs.voice} value={costs.perMinute(points.voicePerMinute)} /> : null}
        <SettingsRow title={costs.cards} value={costs.range(low, high)} />
        <SettingsRow title={costs.recite} value={costs.perCards(points.recite, RECITE_BLOCK)} />
      </SettingsGroup>
    </>
  );
}
