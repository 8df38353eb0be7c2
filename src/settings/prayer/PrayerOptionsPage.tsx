/*
 * Renders one page of the prayer options, chosen by its id. The pages keep no state: they draw the
 * choices they are given and report a change as a partial object for the owner to merge. The
 * overview is the exception, as it changes nothing and asks for another page to be opened instead.
 * Ids, option fields and texts share their names, which is what ties a row to its page and title.
 */
import { View } from "react-native";
import {
  EditorChoiceGroup,
  EditorChoiceRow,
  EditorOptionGroup,
  EditorOptionRow,
} from "@/core/kit/EditorOptionRow";
import { SettingsFootnote } from "@/core/kit/SettingsRow";
import { withTick } from "@/core/kit/withTick";
import { space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { WheelValueField } from "@/core/wheels/WheelValueField";
import { prayerMethods } from "@/prayer/times/prayerMethods";
import {
  MAX_PRAYER_ADJUSTMENT,
  type PrayerId,
  prayerIds,
  prayerMadhabs,
  type PrayerPreferences,
} from "@/prayer/times/prayerPreferences";
import { describeAdjustment } from "./prayerWording";

export type PrayerChoices = Pick<PrayerPreferences, "prayers" | "method" | "madhab" | "adjustments">;
/**
 * Built from the keys of the choices, so an added choice becomes a page id and then needs a
 * component in the pages table and a title in the texts.
 */
export type PrayerOptionsPageId = "options" | keyof PrayerChoices;

const texts = appStrings.prayerReminders;
const fieldSpacing = { paddingHorizontal: space.md };

interface Props {
  page: PrayerOptionsPageId;
  choices: PrayerChoices;
  disabled: boolean;
  /**
   * Takes only the fields that changed. The merge is shallow, so a nested value such as the
   * adjustments must be passed complete.
   */
  onChange: (change: Partial<PrayerChoices>) => void;
  onOpen: (page: PrayerOptionsPageId) => void;
}

/**
 * Defined once at module level, so the component types stay the same between renders and a page is
 * not mounted again after each change.
 */
const pages = {
  options: Overview,
  prayers: Prayers,
  method: Method,
  madhab: Madhab,
  adjustments: Adjustments,
};

export function PrayerOptionsPage(props: Props) {
  const Page = pages[props.page];
  return <Page {...props} />;
}

/**
 * Sums up the current choices, a row for each page. The row for adjustments shows no value.
 */
function Overview({ choices: { prayers, method, madhab }, disabled, onOpen }: Props) {
  // One key gives a row both its label and the page it opens, so the two cannot drift apart.
  const row = (page: keyof PrayerChoices) => ({ label: texts[page], disabled, onPress: () => onOpen(page) });
  // Joined in stored order. When the count equals that of the known prayers, a single text for all
  // of them is shown instead; this relies on the list having no duplicates.
  const names = prayers.map((prayer) => texts.prayerNames[prayer]).join(texts.separator);
  return (
    <EditorOptionGroup>
      <EditorOptionRow
        {...row("prayers")}
        icon="mosque"
        value={prayers.length === prayerIds.length ? texts.allPrayers : names}
        valueBelow
      />
      <EditorOptionRow
        {...row("method")}
        icon="calculator-variant-outline"
        value={texts.methods[method]}
        valueBelow
      />
      <EditorOptionRow {...row("madhab")} icon="weather-sunset" value={texts.madhabs[madhab]} />
      <EditorOptionRow {...row("adjustments")} icon="clock-edit-outline" />
    </EditorOptionGroup>
  );
}

function Prayers({ choices: { prayers }, disabled, onChange }: Props) {
  // Keeps a prayer when exactly one of two things holds: it was selected, or it was pressed. From
  // dhuhr and isha, pressing isha leaves dhuhr; pressing isha again brings it back. Filtering
  // prayerIds, not the selection, keeps the fixed order however the presses came.
  const toggle = (pressed: PrayerId) =>
    onChange({ prayers: prayerIds.filter((prayer) => prayers.includes(prayer) !== (prayer === pressed)) });
  return (
    <>
      <SettingsFootnote>{texts.prayersNote}</SettingsFootnote>
      <EditorChoiceGroup>
        {prayerIds.map((prayer) => (
          <EditorChoiceRow
            // The last one stays.
            disabled={disabled || (prayers.length === 1 && prayers[0] === prayer)}
            key={prayer}
            label={texts.prayerNames[prayer]}
            multiple
            onPress={withTick(() => toggle(prayer))}
            selected={prayers.includes(prayer)}
          />
        ))}
      </EditorChoiceGroup>
    </>
  );
}

/**
 * Picking a method reports that field alone, so adjustments made by hand remain as they were.
 */
function Method({ choices, disabled, onChange }: Props) {
  return (
    <>
      <SettingsFootnote>{texts.methodNote}</SettingsFootnote>
      <EditorChoiceGroup>
        {prayerMethods.map((method) => (
          <EditorChoiceRow
            disabled={disabled}
            key={method}
            label={texts.methods[method]}
            onPress={withTick(() => onChange({ method }))}
            selected={method === choices.method}
          />
        ))}
      </EditorChoiceGroup>
    </>
  );
}

/**
 * Has no note above its choices, unlike the other pages that edit something.
 */
function Madhab({ choices, disabled, onChange }: Props) {
  return (
    <EditorChoiceGroup>
      {prayerMadhabs.map((madhab) => (
        <EditorChoiceRow
          disabled={disabled}
          key={madhab}
          label={texts.madhabs[madhab]}
          onPress={withTick(() => onChange({ madhab }))}
          selected={madhab === choices.madhab}
        />
      ))}
    </EditorChoiceGroup>
  );
}

/**
 * One wheel for each known prayer, including those not selected for reminders. The range is the
 * same in both directions, from minus to plus the maximum. The other prayers' values are copied
 * into each change, or the shallow merge would lose them.
 */
function Adjustments({ choices: { adjustments }, disabled, onChange }: Props) {
  return (
    <>
      <SettingsFootnote>{texts.adjustmentsNote}</SettingsFootnote>
      <EditorChoiceGroup>
        {prayerIds.map((prayer) => (
          <View key={prayer} style={fieldSpacing}>
            <WheelValueField
              accessibilityLabel={`${texts.adjustments}: ${texts.prayerNames[prayer]}`}
              disabled={disabled}
              formatValue={(minutes) => ({ value: describeAdjustment(minutes), suffix: "" })}
              label={texts.prayerNames[prayer]}
              max={MAX_PRAYER_ADJUSTMENT}
              min={-MAX_PRAYER_ADJUSTMENT}
              onChange={(minutes) => onChange({ adjustments: { ...adjustments, [prayer]: minutes } })}
              value={adjustments[prayer]}
            />
          </View>
        ))}
      </EditorChoiceGroup>
    </>
  );
}
