/**
 * Gathers short texts that belong to no single feature: buttons, the question about unsaved
 * changes, and what to say when loading or storage fails. The storage messages follow the remedy:
 * trying again for data that did not open, repair for damaged data, and freeing space for a save
 * that did not go through.
 */
export const common = {
  back: "رجوع",
  cancel: "إلغاء",
  /** Also compared with the labels of the server's own close buttons. */
  close: "إغلاق",
  done: "تم",
  retry: "إعادة المحاولة",
  preparing: "جارٍ التجهيز…",
  swipeDownToClose: "اسحب للأسفل للإغلاق",
  // Joins with the Arabic comma: a name and "مكتوم" become the name, a comma and "مكتوم".
  nameWithState: (name: string, state: string) => `${name}، ${state}`,
  unsavedChanges: {
    title: "لم تحفظ تغييراتك",
    body: "إن خرجت الآن فلن تُحفظ.",
    discard: "تجاهل التغييرات",
    keep: "تابع التعديل",
  },
  loadFailed: "تعذّر التحميل. تحقّق من اتصالك ثم حاول مجددًا.",

  fatalErrorTitle: "توقف التطبيق فجأة",
  fatalErrorDescription: "حدث خطأ لم نتوقعه، وما حفظته باقٍ على جهازك. حاول مجددًا.",
  storageRecoveryTitle: "تعذّر فتح بياناتك",
  storageLoadingDescription: "نحاول فتح بياناتك من جديد…",
  storageRecoveryDescription: "تعذّر تحميل بياناتك المحفوظة على جهازك. حاول مجددًا.",
  storageRecoveryInBrowser:
    "تعذّر تحميل بياناتك المحفوظة على جهازك. حاول مجددًا، أو أغلق علامة التبويب هذه وافتح التطبيق في أخرى.",
  storageDamaged: "تلف جزء من بياناتك. يُبقي الإصلاح ما يمكن قراءته، وتعيد النسخة الاحتياطية البقية.",
  storageRepair: "إصلاح البيانات",
  unsaved: "لم يُحفظ آخر ما أنجزته. أفرغ مساحة في جهازك وأبقِ التطبيق مفتوحًا.",

  achievementsTitle: "إحصائياتك",
  companionName: "وايلا",
  protectionTitle: "حماية التركيز",
};
