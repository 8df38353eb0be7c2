/*
 * Shows the settings' home: the account card, then groups of rows that open pages, several with
 * their present value or a badge. The values are read from the preferences, timer, cards, updates
 * and friends hooks first, and the rows are built from them. Section rows share one address,
 * `/settings-section`, and differ in the `section` parameter that `to` puts there. The friends row
 * stands apart, with a page of its own.
 */
import { useIsFocused } from "expo-router";
import { AccountCard } from "@/account/AccountCard";
import { useCardsSettings } from "@/cards/CardsProvider";
import { openPage } from "@/core/kit/pageNavigation";
import { SettingsBadge } from "@/core/kit/SettingsBadge";
import { SettingsGroup, SettingsRow } from "@/core/kit/SettingsRow";
import { withTick } from "@/core/kit/withTick";
import { useAppPreferences } from "@/core/preferences/AppPreferencesProvider";
import { getVererazuModeSummary } from "@/core/preferences/timerSettings";
import { appStrings } from "@/core/texts/appStrings";
import { cardsStrings } from "@/core/texts/cardsStrings";
import { leftToRightIsolate } from "@/core/texts/direction";
import { useWindowSize } from "@/platform/view/window";
import { getAppVersion } from "./about/getAppVersion";
import { WylaPortraitIcon } from "./companion/WylaPortraitIcon";
import { SettingsScaffold } from "./frame/SettingsScaffold";
import { useFriends } from "./friends/useFriends";
import { sectionTitles } from "./sectionTitles";
import { type SettingsSectionId, toCycleParams } from "./settingsRoute";
import { useShownTimerSettings } from "./timer/useShownTimerSettings";
import { useAppUpdates } from "./updates/AppUpdatesProvider";
import { useCycleFlags } from "./useCycleFlags";

const { settingsNavigation: texts, theme, powerSaving, customizeExperience } = appStrings.preferences;
/**
 * Keyed by theme mode, so the appearance row's icon changes with the chosen mode; a new mode needs
 * an entry here.
 */
const themeIcons = { dark: "weather-night", light: "white-balance-sunny", system: "theme-light-dark" };

/** On a narrower one the rhythm has no room beside its title. */
const SMALL_PHONE_WIDTH = 380;

/** Every section, each with its value of the moment. */
export function SettingsHomeScreen() {
  const flags = useCycleFlags();
  // The timer settings depend on the cycle flags, so the rhythm shown is the one that
  // `useShownTimerSettings` picks for them, not simply a stored preference.
  const timer = useShownTimerSettings(flags);
  const titles = sectionTitles;
  const isTagging = useAppPreferences((preferences) => preferences.cloudIntentionAnalysisEnabled);
  // With power saving on, the appearance row passes the theme's name through the power saving
  // summary instead of showing it alone.
  const isSavingPower = useAppPreferences((preferences) => preferences.powerSavingEnabled);
  const themeMode = useAppPreferences((preferences) => preferences.themeMode);
  const { tabEnabled } = useCardsSettings().settings;
  const hasUpdate = useAppUpdates((updates) => updates.isAvailable);
  // Only an explicit `false` hides the friends row. While there is no catalog the comparison is
  // `undefined !== false`, so the row is shown.
  const hasFriends = useFriends(useIsFocused()).catalog?.enabled !== false;
  // May be null, in which case the about row shows no value. Otherwise the version is isolated as
  // left-to-right text, so that its digits and dots keep their order within right-to-left words.
  const version = getAppVersion();

  const rhythm = getVererazuModeSummary(timer.settings);
  // The comparison is strict: at a width of 379 the rhythm moves below the title as a description,
  // at 380 it stays beside it as the value.
  const isNarrow = useWindowSize().width < SMALL_PHONE_WIDTH;
  // Goes into the address of each section page, so that the page opened from here is told about
  // the same cycle.
  const cycle = toCycleParams({ cycleActive: flags.cycleActive, firstCycle: timer.isFirstCycle });
  // Gives a row its title and press handler together, to be spread into `SettingsRow`. Since both
  // come from one section id, a row cannot carry one section's title and open another.
  const to = (section: SettingsSectionId) => ({
    title: titles[section],
    onPress: withTick(() => openPage({ pathname: "/settings-section", params: { section, ...cycle } })),
  });

  return (
    <SettingsScaffold title={customizeExperience}>
      <AccountCard />
      <SettingsGroup label={texts.focusGroup}>
        <SettingsRow
          {...to("rhythm")}
          badge={flags.cycleActive ? <SettingsBadge label={texts.activeCycleBadge} /> : null}
          icon="target"
          {...(isNarrow ? { description: rhythm } : { value: rhythm })}
        />
        <SettingsRow {...to("environment")} icon="shield-outline" />
        <SettingsRow {...to("notifications")} icon="bell-ring-outline" />
        <SettingsRow
          {...to("automatic-tagging")}
          icon="auto-fix"
          value={texts.automaticTagging.summary(isTagging)}
        />
      </SettingsGroup>
      <SettingsGroup label={texts.appAccountGroup}>
        <SettingsRow
          {...to("wyla-companion")}
          description={texts.wylaCompanion.description}
          icon={<WylaPortraitIcon />}
        />
        <SettingsRow
          {...to("appearance")}
          icon={themeIcons[themeMode]}
          value={isSavingPower ? powerSaving.summary(theme[themeMode]) : theme[themeMode]}
        />
        <SettingsRow
          {...to("cards")}
          icon="cards-outline"
          value={cardsStrings.settings.summary(tabEnabled)}
        />
        <SettingsRow {...to("privacy-data")} icon="shield-lock-outline" />
      </SettingsGroup>
      <SettingsGroup label={texts.helpGroup}>
        <SettingsRow {...to("support")} icon="lifebuoy" />
      </SettingsGroup>
      <SettingsGroup label={texts.aboutGroup}>
        <SettingsRow
          {...to("about")}
          badge={hasUpdate ? <SettingsBadge label={texts.updateBadge} /> : null}
          icon="information-outline"
          value={version ? leftToRightIsolate(version) : undefined}
        />
        {hasFriends ? (
          <SettingsRow
            icon="account-heart-outline"
            onPress={withTick(() => openPage("/friends"))}
            title={appStrings.friends.title}
          />
        ) : null}
      </SettingsGroup>
    </SettingsScaffold>
  );
}
