/*
 * Lays out the settings rows, editor options and choice rows in their variants: with and without
 * icon, value, badge or description, and as disabled, loading or error rows. Most of them are
 * fixed examples. Three pieces of state drive the live ones: a boolean for the sound switch, one
 * string for the exclusive answer and an array for the days that can be combined.
 */
import { useState } from "react";
import {
  EditorChoiceGroup,
  EditorChoiceRow,
  EditorOptionGroup,
  EditorOptionRow,
} from "@/core/kit/EditorOptionRow";
import { SectionLabel } from "@/core/kit/SectionLabel";
import { SettingsBadge } from "@/core/kit/SettingsBadge";
import { SettingsInfoRow } from "@/core/kit/SettingsInfoRow";
import { SettingsFootnote, SettingsGroup, SettingsRow } from "@/core/kit/SettingsRow";

export function Rows() {
  // Feeds the first switch only. The vibration switch is disabled and is given no checked value,
  // so it shows the row's own default.
  const [isSoundOn, setSoundOn] = useState(true);
  // A single string makes the answers exclusive: choosing "busy" drops "calm" without any further
  // step. The third answer is disabled and has no handler, so it can't become the value.
  const [answer, setAnswer] = useState("calm");
  // One day starts chosen and the other not, so both looks of a multiple choice are there from the
  // first render.
  const [days, setDays] = useState(["sun"]);
  // Removes a known day and appends an unknown one. From ["sun"], toggling "mon" gives ["sun",
  // "mon"], and toggling "sun" then gives ["mon"]. Both branches build a new array, since React
  // skips the update when it gets the same one back. The last day can be removed too, which leaves
  // an empty list.
  const toggleDay = (day: string) =>
    setDays(days.includes(day) ? days.filter((known) => known !== day) : [...days, day]);
  // The null children are deliberate cases. One settings group holds nothing else and is labelled
  // as not showing, and one null sits between two option rows, as a condition that is false would
  // leave it.
  return (
    <>
      <SettingsGroup label="التنبيهات" footer="تصل التنبيهات حتى عندما يكون التطبيق مغلقًا.">
        <SettingsRow
          icon="bell-outline"
          title="صوت النهاية"
          description="نغمة قصيرة عند انتهاء كل جولة تركيز أو راحة"
          accessory="switch"
          checked={isSoundOn}
          onPress={() => setSoundOn(!isSoundOn)}
        />
        <SettingsRow icon="timer-outline" title="مدة الجولة" value="25 دقيقة" onPress={nothing} />
        <SettingsRow title="من دون أيقونة" badge={<SettingsBadge label="جديد" />} onPress={nothing} />
        <SettingsRow icon="vibrate" title="اهتزاز" accessory="switch" disabled onPress={nothing} />
      </SettingsGroup>
      <SettingsGroup label="الحساب">
        <SettingsRow icon="cloud-upload-outline" iconRound title="النسخ الاحتياطي" loading onPress={nothing} />
        <SettingsRow icon="shield-outline" title="سياسة الخصوصية" accessory="external" onPress={nothing} />
        <SettingsRow
          icon="account-outline"
          title="البريد"
          description="salma@example.com"
          descriptionTone="primary"
        />
        <SettingsRow
          icon="delete-outline"
          tone="error"
          title="حذف الحساب"
          description="لا يمكن التراجع عن الحذف"
          descriptionTone="error"
          onPress={nothing}
        />
        <SettingsInfoRow
          icon="information-outline"
          text="تُحفظ بياناتك على هذا الجهاز، ولا تغادره إلا إذا فعّلت النسخ الاحتياطي."
        />
      </SettingsGroup>
      <SettingsFootnote tone="error">تعذّر الاتصال. تحقّق من الشبكة ثم أعد المحاولة.</SettingsFootnote>
      <SettingsGroup label="لا يظهر">{null}</SettingsGroup>

      <SectionLabel tone="strong">خطة المراجعة</SectionLabel>
      <EditorOptionGroup>
        <EditorOptionRow icon="calendar-outline" label="الأيام" value="من الأحد إلى الخميس" onPress={nothing} />
        {null}
        <EditorOptionRow icon="clock-outline" label="الوقت" onPress={nothing} />
        <EditorOptionRow
          icon="text"
          label="ملاحظة"
          valueBelow
          value="أراجع الفصل الثاني كاملًا قبل أن أبدأ حلّ الأسئلة، ثم أكتب ملخصًا قصيرًا."
          onPress={nothing}
        />
        <EditorOptionRow icon="lock-outline" label="مقفل" value="غير متاح الآن" disabled onPress={nothing} />
        <EditorOptionRow icon="counter" label="عدد البطاقات" value="12 بطاقة" />
      </EditorOptionGroup>
      <SectionLabel>كيف تشعر الآن؟</SectionLabel>
      <EditorChoiceGroup>
        <EditorChoiceRow
          label="هادئ"
          description="أستطيع أن أبدأ فورًا"
          selected={answer === "calm"}
          onPress={() => setAnswer("calm")}
        />
        <EditorChoiceRow label="مشتّت" selected={answer === "busy"} onPress={() => setAnswer("busy")} />
        <EditorChoiceRow label="متعب" disabled />
      </EditorChoiceGroup>
      <EditorChoiceGroup>
        <EditorChoiceRow
          multiple
          label="الأحد"
          selected={days.includes("sun")}
          onPress={() => toggleDay("sun")}
        />
        <EditorChoiceRow
          multiple
          label="الاثنين"
          selected={days.includes("mon")}
          onPress={() => toggleDay("mon")}
        />
      </EditorChoiceGroup>
    </>
  );
}

/**
 * Gives a row a press handler without an effect. The rows for the mail address and the number of
 * cards get no handler at all, so the two kinds can be compared.
 */
function nothing() {}
