/*
 * Shows the focus journey and a chosen period, and swaps in the session log or the analysis
 * without unmounting what lies beneath. Two hooks load the data side by side, and the card column
 * waits until the journey has settled and the period preferences are ready. The period section
 * only reports what was asked for: its callbacks fill the state here, and that state decides which
 * screen or dialog is mounted. Storage trouble is shown among the cards, and one retry function
 * serves both the period section and the notice about a failed refresh.
 */
import { useState } from "react";
import { View } from "react-native";
import { WylaHelp } from "@/companion/help/WylaHelp";
import { AppBackground } from "@/core/background/AppBackground";
import { navigateBack } from "@/core/kit/pageNavigation";
import { SafeAreaFrame } from "@/core/kit/SafeAreaFrame";
import { ScreenHeader } from "@/core/kit/ScreenHeader";
import { useAppLaunchScreenReady } from "@/core/launch/AppLaunchProvider";
import { useSignal } from "@/core/state/signal";
import { unreadableRecords } from "@/core/storage/unreadableRecords";
import { useDatabaseRepair } from "@/core/storage/useDatabaseRepair";
import { common } from "@/core/texts/app/common";
import { statisticsStrings as texts } from "@/core/texts/app/statistics";
import { CalmWait } from "@/core/waiting/CalmWait";
import { LEGACY_INTENTIONS_KEY } from "@/intentions/database/legacyIntentions";
import { useIntentions } from "@/intentions/IntentionsProvider";
import { StatisticsAnalysisScreen } from "./analysis/StatisticsAnalysisScreen";
import { type ExportRequest, StatisticsExportDialog } from "./export/StatisticsExportDialog";
import { StatisticsJourney } from "./journey/StatisticsJourney";
import { useStatisticsJourney } from "./journey/useStatisticsJourney";
import { CardColumn } from "./kit/CardColumn";
import { Coverable } from "./kit/Coverable";
import { statisticsStyles } from "./kit/statisticsStyles";
import { useStatistics } from "./period/useStatistics";
import { type SessionLogRequest, StatisticsSessionsScreen } from "./sessions/StatisticsSessionsScreen";
import { PeriodSection } from "./summary/PeriodSection";
import { RetryNotice } from "./summary/RetryNotice";
import { UnreadableSessions } from "./UnreadableSessions";

/**
 * The journey and the chosen period. The log and the analysis open in its place while it stays
 * mounted, so that coming back is still the same visit, at the same scroll position.
 */
export function StatisticsScreen() {
  // Passed whole to the period section, while this component reads only the data, error, loading
  // and readiness parts. The analysis therefore shows the same snapshot as the section beneath it.
  const statistics = useStatistics();
  const { journey, visit, settled, refresh: refreshJourney } = useStatisticsJourney(true);
  // The selector reduces the signal to one boolean for the old intentions record. It both adds the
  // notice above the journey and tells the period section that its sessions are unreadable.
  const lacksSessions = useSignal(unreadableRecords, (records) => records.has(LEGACY_INTENTIONS_KEY));
  const hasStorageError = useIntentions((intentions) => intentions.hasStorageError);
  const retryStorage = useIntentions((intentions) => intentions.retryStorageInitialization);
  const { isDamaged, repair } = useDatabaseRepair();
  // Null means closed. A request is spread into the log as its props, so opening and configuring
  // the log are one state change.
  const [log, setLog] = useState<SessionLogRequest | null>(null);
  // Just the wish to see the analysis; whether it is really shown also depends on there being
  // data, see `analysed` below.
  const [isAnalysisOpen, setAnalysisOpen] = useState(false);
  // Kept apart from the log and the analysis, so a CSV export started in the log leaves the log
  // open behind the dialog, and closing the dialog returns to it.
  const [exported, setExported] = useState<ExportRequest | null>(null);
  const { data, error, loading } = statistics;
  // Reported once both sources have finished loading. This differs from the condition for the
  // cards, which looks at the preferences instead of the loading flag.
  useAppLaunchScreenReady(settled && !loading);

  // The journey stands first: cards that were drawn before it would be pushed down. Once shown, they stay.
  const [hasSettled, setSettled] = useState(false);
  // Set during render, so React renders again at once instead of first painting the wait. The
  // `!hasSettled` guard is what stops this from looping, and nothing sets the flag back to false.
  if (!hasSettled && settled && statistics.preferencesReady) setSettled(true);

  // With a storage error the storage is initialised again and nothing is refreshed here. Otherwise
  // the period and the journey reload independently, neither waiting for the other.
  function retry() {
    if (hasStorageError) return retryStorage();
    void statistics.refresh();
    void refreshJourney();
  }

  // Needs data and an error together: older figures are still on screen, but the latest refresh
  // failed. The same element goes to the period section and to the analysis, so the notice is
  // visible in either.
  const refreshNotice = data && error ? <RetryNotice onRetry={retry} text={texts.refreshFailed} /> : null;
  // Falls back to null when the data goes away, which uncovers the journey even though the open
  // flag stays set; the analysis would return along with the data.
  const analysed = isAnalysisOpen ? data : null;
  // Must agree with the branches below. It also switches the help off while another screen lies on
  // top.
  const isCovered = log !== null || analysed !== null;
  return (
    <AppBackground>
      <SafeAreaFrame style={statisticsStyles.flex}>
        <View style={statisticsStyles.flex}>
          <Coverable isCovered={isCovered}>
            <ScreenHeader
              backLabel={common.back}
              onBack={() => navigateBack()}
              style={[statisticsStyles.page, statisticsStyles.header]}
              title={common.achievementsTitle}
            />
            {hasSettled ? (
              <CardColumn>
                {lacksSessions ? <UnreadableSessions /> : null}
                {isDamaged ? (
                  <RetryNotice label={common.storageRepair} onRetry={repair} text={common.storageDamaged} />
                ) : null}
                {journey && visit ? <StatisticsJourney journey={journey} visit={visit} /> : null}
                <PeriodSection
                  isUnreadable={lacksSessions}
                  onAnalysis={() => setAnalysisOpen(true)}
                  onImage={(snapshot) => setExported({ mode: "image", snapshot })}
                  onRetry={retry}
                  onSessions={setLog}
                  refreshNotice={refreshNotice}
                  statistics={statistics}
                />
              </CardColumn>
            ) : (
              <CalmWait />
            )}
            <WylaHelp active={!isCovered} topic="history_focus_overview" />
          </Coverable>
          {log ? (
            <StatisticsSessionsScreen
              {...log}
              onClose={() => setLog(null)}
              onDataChange={() => void statistics.refresh()}
              onExport={(range, filter, label) => setExported({ mode: "csv", range, filter, label })}
            />
          ) : analysed ? (
            <StatisticsAnalysisScreen
              data={analysed.snapshot}
              onClose={() => setAnalysisOpen(false)}
              overview={analysed.overview}
              refreshNotice={refreshNotice}
            />
          ) : null}
        </View>
      </SafeAreaFrame>
      {exported ? <StatisticsExportDialog {...exported} onClose={() => setExported(null)} /> : null}
    </AppBackground>
  );
}
