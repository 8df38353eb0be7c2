/*
 * Puts the small controls side by side with live values: segments, wheels, capsules, tiles, two
 * menus and a snackbar. Each control is driven from local state here and reports changes back
 * through its setter. The capsules and the settings button do not act themselves but choose a
 * tone, which opens the snackbar at the bottom with the matching message. The two menus share one
 * state value, and each recognises itself by its name.
 */
import { useState } from "react";
import { View } from "react-native";
import { Icon } from "react-native-paper";
import { AnchoredMenu } from "@/core/dialogs/AnchoredMenu";
import { AppSnackbar, type SnackbarTone } from "@/core/dialogs/AppSnackbar";
import { CapsuleButton } from "@/core/kit/CapsuleButton";
import { ControlTile } from "@/core/kit/ControlTile";
import { ProfileSettingsButton } from "@/core/kit/ProfileSettingsButton";
import { SegmentedControl } from "@/core/kit/SegmentedControl";
import { AppText } from "@/core/look/AppText";
import { GlassSurface } from "@/core/look/GlassSurface";
import { WheelValueField } from "@/core/wheels/WheelValueField";

/**
 * Typed as a record over the tones, so a newly added tone will not compile until it has a message.
 */
const messages: Record<SnackbarTone, string> = {
  info: "نُقلت البطاقة إلى مجموعة الأحياء.",
  success: "حُفظت خطتك لهذا الأسبوع.",
  error: "تعذّر حفظ التغييرات، وما زالت مكتوبة هنا.",
};

export function Controls() {
  // Starts on the middle segment, which has a weight of 2 and the longest label.
  const [view, setView] = useState("week");
  // Changed in steps of 5 from 5 to 90. The disabled wheel further down is handed the same setter
  // but shows a fixed 1, so it does not follow this value.
  const [minutes, setMinutes] = useState(25);
  // Minutes since midnight: 450 is 7:30 in the morning. The wheel moves by quarters of an hour and
  // ends at 1425, which is 23:45, the last quarter before the day turns over.
  const [start, setStart] = useState(450);
  // Null means that the snackbar is hidden. Tone and message fall back to `info` then, because the
  // component still needs valid values while it is not visible. Only `success` comes without an
  // undo action.
  const [tone, setTone] = useState<SnackbarTone | null>(null);
  // Holds the name of the open menu instead of a flag for each, so opening one closes the other.
  // The name also serves as key and label and has to be unique.
  const [openMenu, setOpenMenu] = useState<string | null>(null);
  return (
    <>
      <SegmentedControl
        accessibilityLabel="المدة"
        options={[
          { value: "day", label: "اليوم" },
          { value: "week", label: "هذا الأسبوع", weight: 2 },
          { value: "month", label: "الشهر" },
        ]}
        value={view}
        onChange={setView}
      />
      <GlassSurface style={{ borderRadius: 24, paddingHorizontal: 16 }}>
        <WheelValueField
          label="مدة التركيز"
          value={minutes}
          onChange={setMinutes}
          min={5}
          max={90}
          step={5}
          suffix="دقيقة"
        />
        <WheelValueField
          label="وقت التذكير"
          value={start}
          onChange={setStart}
          min={0}
          max={1425}
          step={15}
          formatValue={formatTime}
        />
        <WheelValueField label="غير متاح" value={1} onChange={setMinutes} min={1} max={3} disabled />
      </GlassSurface>
      <View style={{ flexDirection: "row-reverse", flexWrap: "wrap", gap: 8 }}>
        <CapsuleButton onPress={() => setTone("success")}>
          <AppText>حفظ</AppText>
          <Icon source="check" size={16} />
        </CapsuleButton>
        <CapsuleButton tone="primary" onPress={() => setTone("error")}>
          <AppText style={{ color: "white" }}>خطأ</AppText>
        </CapsuleButton>
        <CapsuleButton tone="plain" onPress={() => setTone("info")}>
          <AppText>رسالة</AppText>
        </CapsuleButton>
        <CapsuleButton disabled surfaceStyle={{ opacity: 0.5 }}>
          <AppText>متوقف</AppText>
        </CapsuleButton>
        <ProfileSettingsButton onPress={() => setTone("info")} />
      </View>
      <GlassSurface style={{ borderRadius: 24 }}>
        <ControlTile icon="waves" title="الأصوات" value="مطر خفيف" tone="on" onPress={nothing} />
        <ControlTile
          icon="shield-outline"
          title="حماية التركيز"
          value="تحتاج إلى إذن"
          tone="attention"
          onPress={nothing}
        />
        <ControlTile icon="image-outline" title="الخلفية" value="البحيرة عند الفجر" onPress={nothing} />
      </GlassSurface>
      <View style={{ flexDirection: "row-reverse", justifyContent: "space-between" }}>
        {["القائمة اليمنى", "القائمة اليسرى"].map((name) => (
          <AnchoredMenu
            key={name}
            visible={openMenu === name}
            onDismiss={() => setOpenMenu(null)}
            anchor={
              <CapsuleButton onPress={() => setOpenMenu(name)}>
                <AppText>{name}</AppText>
              </CapsuleButton>
            }
          >
            <AnchoredMenu.Item
              leadingIcon="pencil-outline"
              title="تعديل العادة"
              onPress={() => setOpenMenu(null)}
            />
            <AnchoredMenu.Item
              leadingIcon="archive-outline"
              title="أرشفة"
              onPress={() => setOpenMenu(null)}
            />
          </AnchoredMenu>
        ))}
      </View>
      <View style={{ height: 120 }}>
        <AppSnackbar
          visible={tone !== null}
          tone={tone ?? "info"}
          onDismiss={() => setTone(null)}
          action={tone === "success" ? undefined : { label: "تراجع", onPress: nothing }}
        >
          {messages[tone ?? "info"]}
        </AppSnackbar>
      </View>
    </>
  );
}

/**
 * Turns minutes since midnight into a twelve hour clock with the Arabic letter for morning or
 * evening.
 */
function formatTime(minutes: number) {
  const hour = Math.floor(minutes / 60);
  // The remainder 0 stands for twelve o'clock, hence `|| 12`: 0 gives 12:00 ص and 720 gives 12:00
  // م. 450 gives 7:30 ص and 1425 gives 11:45 م. Minutes are padded to two digits, so 5 past reads
  // `05`.
  return {
    value: `${hour % 12 || 12}:${String(minutes % 60).padStart(2, "0")}`,
    suffix: hour < 12 ? "ص" : "م",
  };
}

function nothing() {}
