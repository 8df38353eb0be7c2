/*
 * Chooses the label, icon, tone and spoken text for a dial state. Invite, armed and working look
 * at further facts, and the other states go through quiet(). The switch has no default, so under
 * strict checks a new state without a case is a type error.
 */
import { appStrings } from "@/core/texts/appStrings";
import type { ProtectionList } from "@/protection/model/protectionSettings";
import type { DialProtectionState } from "./dialState";

const texts = appStrings.focusProtection.dial;

export interface DialLook {
  label: string;
  icon: string;
  tone: "on" | "quiet" | "invite";
  accessibilityLabel: string;
}

interface Facts {
  list: ProtectionList | undefined;
  isFocusRunning: boolean;
  isStrict: boolean;
  isLocked: boolean;
}

export function getDialLook(state: DialProtectionState, facts: Facts): DialLook {
  const { list, isFocusRunning, isStrict, isLocked } = facts;
  switch (state) {
    // The label stays the same, but the spoken text differs: a list with apps only needs turning
    // on, while no list or a count of 0 leads to the setup.
    case "invite":
      return {
        label: texts.invite,
        icon: "shield-outline",
        tone: "invite",
        accessibilityLabel: list?.selectionCount
          ? texts.inviteTurnOnAccessibility
          : texts.inviteSetupAccessibility,
      };
    case "armed":
      // Still armed during a running focus means the blocking is about to start, and that outranks
      // strict in the words. The icon follows strict alone.
      return {
        label: isFocusRunning ? texts.starting : isStrict ? texts.strict : texts.startsWithFocus,
        icon: isStrict ? "shield-lock-outline" : "shield-outline",
        tone: "on",
        accessibilityLabel: isFocusRunning
          ? texts.startingAccessibility
          : (isStrict ? texts.strictArmedAccessibility : texts.armedAccessibility)(describeList(list)),
      };
    case "working":
      return {
        label: texts.working,
        icon: isLocked ? "shield-lock" : "shield-check",
        tone: "on",
        accessibilityLabel: isLocked ? texts.strictWorkingAccessibility : texts.workingAccessibility,
      };
    case "permission":
      return quiet(texts.permission, "shield-alert-outline", texts.permissionAccessibility);
    case "resting":
      return quiet(texts.resting, "shield-outline");
    case "temporaryPause":
    // These state names are also keys of the texts, so renaming one means renaming its text.
    case "stopped":
    case "failed":
      return quiet(texts[state], "shield-off-outline");
    case "loading":
    case "hidden":
      // The spoken text is passed so that quiet() does not build its settings text for a dial
      // without words.
      return quiet("", "shield-outline", "");
  }
}

function quiet(
  label: string,
  icon: string,
  accessibilityLabel = texts.settingsAccessibility(label),
): DialLook {
  return { label, icon, tone: "quiet", accessibilityLabel };
}

function describeList(list: ProtectionList | undefined): string {
  // A title wins over the number: an untitled list of 5 apps is described by its count, and a
  // titled one by its name.
  if (list?.title) return texts.namedListReady(list.title);
  return list?.selectionCount ? texts.appsWillLock(list.selectionCount) : texts.listReady;
}
