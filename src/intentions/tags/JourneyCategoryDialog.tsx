/*
 * Shows a searchable list of tags in a portal, to choose one or to manage them, and puts the edit
 * dialog in its place while a tag is made or changed. Query and loaded pages are kept above both
 * dialogs, so they outlast that switch. What the edit dialog reports is entered into the pages and
 * passed on through onCatalogChange. When choosing, a touched tag and a newly made one both go
 * through assign, which closes everything once the owner has accepted the tag.
 */
import { useEffect, useState } from "react";
import { AppPortal } from "@/core/dialogs/AppPortal";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { appStrings } from "@/core/texts/appStrings";
import type {
  DeleteCategoryResult,
  IntentionCategory,
  IntentionCategoryCursor,
} from "@/intentions/records/categories";
import type { CategoryOperations } from "@/intentions/store/intentions";
import { CategoryList } from "./CategoryList";
import { CategoryListDialog } from "./CategoryListDialog";
import { createCategoryPages } from "./categoryPages";
import { CategoryRenameDialog } from "./CategoryRenameDialog";
import { CategoryRow, ResetCategoryRow } from "./CategoryRow";
import type { IntentionTag } from "./tagOrder";

const texts = appStrings.intentions.timeline;
/**
 * Milliseconds of rest before a query is loaded. Changes at 0, 100 and 200 lead to a single load
 * at 420.
 */
const SEARCH_PAUSE_MS = 220;

export type CategoryCatalogChange =
  | { kind: "created" | "renamed"; category: IntentionCategory }
  | { kind: "deleted"; result: DeleteCategoryResult & { status: "deleted" } };

interface Props {
  /** "assign" chooses a tag, "manage" edits them; null is closed. */
  mode: "assign" | "manage" | null;
  assignmentHint?: string;
  getCategoryPage: CategoryOperations["getCategoryPage"];
  /**
   * The dialog closes when this resolves. A rejection keeps it open with an error, and the user
   * can choose again.
   */
  onSelectCategory: (category: IntentionCategory) => Promise<unknown>;
  onClose: () => void;
  onCreateCategory: CategoryOperations["createCategory"];
  onRenameCategory: CategoryOperations["renameCategory"];
  onDeleteCategory: CategoryOperations["deleteCategory"];
  onCatalogChange: (change: CategoryCatalogChange) => void;
  /** Offered first, for taking the tag away. */
  resetCategory?: IntentionCategory;
  resetCategoryLabel?: string;
  selectedCategoryId: string | null;
}

/** All tags, with search: to choose one or to look after them. Every opening begins anew. */
export function JourneyCategoryDialog({ mode, ...rest }: Props) {
  // Closing unmounts the dialog, and the key does the same when the mode changes while it is open,
  // so query, pages and errors do not pass from one mode to the other.
  return mode ? (
    <AppPortal>
      <OpenDialog key={mode} mode={mode} {...rest} />
    </AppPortal>
  ) : null;
}

function OpenDialog({ mode, ...props }: Props & { mode: "assign" | "manage" }) {
  const { getCategoryPage, onCatalogChange, onClose, selectedCategoryId } = props;
  const isManaging = mode === "manage";
  const [pages] = useState(createCategoryPages);
  const [query, setQuery] = useState("");
  const [isAssigning, setAssigning] = useState(false);
  const [hasAssignmentFailed, setAssignmentFailed] = useState(false);
  /** The tag in the rename dialog, null there for a new one. */
  const [edited, setEdited] = useState<IntentionTag | null | undefined>(undefined);

  useEffect(() => {
    // The first load waits for this pause too, since mounting runs the same effect. Each new query
    // clears the timer of the one before it.
    const timer = setTimeout(
      () => void pages.load(getCategoryPage, { query, includeUsage: isManaging }),
      SEARCH_PAUSE_MS,
    );
    return () => clearTimeout(timer);
  }, [pages, getCategoryPage, query, isManaging]);
  // Kept apart from the effect above, so that stop is called when the dialog goes and not at each
  // change of the query.
  useEffect(() => pages.stop, [pages]);

  // Hands the tag to the owner and closes on success. It does nothing when managing, so onCreated
  // can call it in both modes, and it ignores a touch while another choice is under way.
  async function assign({ color, createdAt, id, name, source }: IntentionCategory) {
    if (isManaging || isAssigning) return;
    selectionFeedback();
    setAssigning(true);
    setAssignmentFailed(false);
    try {
      // A listed row can carry usage as well, so the object is built anew from these five fields.
      await props.onSelectCategory({ color, createdAt, id, name, source });
      onClose();
    } catch {
      setAssignmentFailed(true);
    } finally {
      setAssigning(false);
    }
  }

  if (edited !== undefined) {
    return (
      <CategoryRenameDialog
        category={edited}
        onCreate={props.onCreateCategory}
        onCreated={(category) => {
          // Closing the edit dialog does not itself start a load, so the change is entered into
          // the pages that are already there.
          pages.put(category);
          onCatalogChange({ kind: "created", category });
          // The edit dialog dismisses itself after this call, so the list can be back with its
          // rows disabled while the choice is still under way.
          void assign(category);
        }}
        onRename={props.onRenameCategory}
        onRenamed={(category) => {
          pages.put(category);
          onCatalogChange({ kind: "renamed", category });
        }}
        onDelete={props.onDeleteCategory}
        onDeleted={(result) => {
          pages.remove(result.categoryId);
          onCatalogChange({ kind: "deleted", result });
        }}
        onDismiss={() => setEdited(undefined)}
      />
    );
  }

  // Null opens the form for a new tag. Setting edited replaces the list with the edit dialog at
  // the next drawing.
  function open(tag: IntentionTag | null) {
    selectionFeedback();
    setEdited(tag);
  }

  // Without a cursor this starts at the first page of the current query; with one it goes on from
  // there.
  const load = (cursor: IntentionCategoryCursor | null = null) =>
    void pages.load(getCategoryPage, { query, cursor, includeUsage: isManaging });
  // The row for taking the tag away needs both of these and is left out when managing. Touching it
  // goes through assign like any other tag.
  const { resetCategory, resetCategoryLabel } = props;
  return (
    <CategoryListDialog
      title={isManaging ? texts.manageCategories : texts.chooseCategory}
      hint={isManaging ? texts.manageCategoriesHint : (props.assignmentHint ?? texts.chooseCategoryHint)}
      isBusy={isAssigning}
      onClose={onClose}
      query={query}
      onQueryChange={setQuery}
      error={hasAssignmentFailed ? appStrings.intentions.journey.categoryUpdateFailed : null}
      onAdd={() => open(null)}
    >
      {!isManaging && resetCategory && resetCategoryLabel ? (
        <ResetCategoryRow
          label={resetCategoryLabel}
          isSelected={selectedCategoryId === resetCategory.id}
          disabled={isAssigning}
          onPress={() => void assign(resetCategory)}
        />
      ) : null}
      <CategoryList
        pages={pages}
        onLoad={load}
        renderRow={(category) => (
          <CategoryRow
            category={category}
            isManaged={isManaging}
            isSelected={category.id === selectedCategoryId}
            disabled={isAssigning}
            onPress={() => (isManaging ? open(category) : void assign(category))}
          />
        )}
      />
    </CategoryListDialog>
  );
}
