import { useState } from "react";
import { statisticsStrings as texts } from "@/core/texts/app/statistics";
import type { StatisticsSnapshot } from "@/intentions/records/statistics";
import { CsvExportDialog, type CsvRequest } from "./CsvExportDialog";
import { ImageShareDialog } from "./ImageShareDialog";
import { PeriodImage } from "./PeriodImage";

export type ExportRequest = ({ mode: "csv" } & CsvRequest) | { mode: "image"; snapshot: StatisticsSnapshot };

/** The sessions as a file, or the period as a picture. */
export function StatisticsExportDialog(props: ExportRequest & { onClose: () => void }) {
  // What is shared is what the user saw, even when the figures are refreshed meanwhile.
  const [snapshot] = useState(props.mode === "image" ? props.snapshot : null);
  if (props.mode === "csv") return <CsvExportDialog {...props} />;
  return (
    <ImageShareDialog hint={texts.imageHint} onClose={props.onClose} title={texts.imagePreview}>
      <PeriodImage snapshot={snapshot ?? props.snapshot} />
    </ImageShareDialog>
  );
}
