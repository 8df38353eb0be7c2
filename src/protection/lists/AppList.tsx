/*
 * Shows the app rows of one protection list and saves a press on any of them. The list itself
 * handles layout and scrolling, while each row takes its mark and its disabled state from the
 * protection state. A press writes the new selection back there, and the mark follows from that;
 * no selection is kept here.
 */
import { memo, useEffect, useRef } from "react";
import { FlatList, StyleSheet } from "react-native";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { space } from "@/core/look/theme";
import { useFocusProtection, useFocusProtectionSignal } from "@/protection/FocusProtectionProvider";
import { findList } from "@/protection/model/protectionSettings";
import { protectionColumn } from "@/protection/page/ProtectionFrame";
import type { InstalledProtectionApp } from "@/protection/store/protectionModule";
import type { ProtectionState } from "@/protection/store/protectionState";
import { APP_ROW_HEIGHT, AppSelectionRow } from "./AppSelectionRow";
import type { PickerRow } from "./pickerRows";

interface Props {
  rows: readonly PickerRow[];
  listId: string;
  /** A new search is read from its first row. */
  query: string;
}

/**
 * Offsets are computed, not measured: row 10 is taken to start at 600. Rows must therefore be
 * exactly APP_ROW_HEIGHT high, and space above or between them would have to enter the formula.
 */
export function AppList({ rows, listId, query }: Props) {
  const list = useRef<FlatList<PickerRow>>(null);
  // Tied to the query and not to the rows, so that a press or a reload leaves the scroll position
  // alone.
  useEffect(() => list.current?.scrollToOffset({ offset: 0, animated: false }), [query]);
  return (
    <FlatList
      contentContainerStyle={[protectionColumn, styles.list]}
      data={rows}
      getItemLayout={(_rows, index) => ({ index, length: APP_ROW_HEIGHT, offset: index * APP_ROW_HEIGHT })}
      initialNumToRender={12}
      keyboardDismissMode="on-drag"
      keyboardShouldPersistTaps="handled"
      // By place: a search then refills the rows that are there, which is cheaper than making new ones.
      keyExtractor={(_row, index) => String(index)}
      ref={list}
      renderItem={({ item }) => <Row app={item.app} listId={listId} />}
      windowSize={3}
    />
  );
}

/** Each row follows its own mark, so that a press draws one row. */
const Row = memo(function Row({ app, listId }: { app: InstalledProtectionApp; listId: string }) {
  // Rows are keyed by place, so the same one may show another app after a search. It must not keep
  // state of its own about an app.
  const protection = useFocusProtectionSignal();
  // A list that is not found counts as empty, so a row outliving its list is unmarked.
  const packagesOf = ({ settings }: ProtectionState) => findList(settings, listId)?.androidPackages ?? [];
  const selected = useFocusProtection((state) => packagesOf(state).includes(app.packageName));
  const disabled = useFocusProtection((state) => state.isCommitmentLocked || !state.areSettingsRead);

  function toggle() {
    // The packages are read at the time of the press, so that a press on another row just before
    // is kept. Taking the name out first prevents duplicates: with a and b chosen, pressing b
    // leaves a, and pressing c gives a, b, c.
    const others = packagesOf(protection.get()).filter((name) => name !== app.packageName);
    selectionFeedback();
    protection.get().setAndroidPackages(listId, selected ? others : [...others, app.packageName]);
  }

  return <AppSelectionRow app={app} disabled={disabled} onPress={toggle} selected={selected} />;
});

const styles = StyleSheet.create({ list: { paddingHorizontal: space.sm } });
