/*
 * Offers a guest a sign-in together with the points that come with it, and shows nothing if there
 * is no gift or signing in isn't possible. The store sets the gift to 0 for those already signed
 * in.
 */
import { useSmartWyla } from "@/companion/store/SmartWylaProvider";
import { canSignIn } from "@/core/account/canSignIn";
import { AppButton } from "@/core/kit/AppButton";
import { withTick } from "@/core/kit/withTick";
import { appStrings } from "@/core/texts/appStrings";
import { UsageCard, UsageLine } from "./usageParts";

const texts = appStrings.wylaGuest;

/** The points that the service gives a guest who signs in. */
export function SignInGift({ onSignedIn }: { onSignedIn?: () => void }) {
  const points = useSmartWyla((wyla) => wyla.signInGift);
  const signInForWyla = useSmartWyla((wyla) => wyla.signInForWyla);
  const signInToContinue = useSmartWyla((wyla) => wyla.signInToContinue);
  if (points === 0 || !canSignIn()) return null;

  function signIn() {
    // With `onSignedIn` the user goes on there after the sign-in; `drop` has nothing to undo here.
    if (onSignedIn) signInToContinue({ go: onSignedIn, drop() {} });
    else signInForWyla();
  }

  return (
    <UsageCard>
      <UsageLine>{texts.gift(points)}</UsageLine>
      <AppButton mode="contained" onPress={withTick(signIn)}>
        {texts.signIn}
      </AppButton>
    </UsageCard>
  );
}
