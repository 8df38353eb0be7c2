/** What somebody can do who is not let into a room, or would rather not be in it. */
export const roomDoor = {
  appeal: {
    putOut: (room: string) => `أُخرجت من ${room}.`,
    send: "اطلب العودة",
    answers: {
      pending: "طلب العودة عند المضيف. ادخل بعد أن يقبله.",
      approved: "قبل المضيف عودتك. ادخل الغرفة الآن.",
      declined: "لم يقبل المضيف عودتك إلى الغرفة.",
      none: "لا يمكن طلب العودة إلى هذه الغرفة.",
    },
  },
  reportRoom: "إبلاغ عن الغرفة",
  previewEnd: {
    title: "إنهاء المعاينة",
    until: (when: string) => `مفعّلة حتى ${when}.`,
  },
};
