/** Judges by the last two digits: "103 تطبيقات", but "100 تطبيق". */
function appsWillLock(count: number): string {
  if (count === 1) return "تطبيق واحد سيُقفل";
  if (count === 2) return "تطبيقان سيُقفلان";
  const lastDigits = count % 100;
  if (lastDigits >= 3 && lastDigits <= 10) return `${count} تطبيقات ستُقفل`;
  return lastDigits >= 11 ? `${count} تطبيقًا سيُقفل` : `${count} تطبيق سيُقفل`;
}

export const focusProtection = {
  dial: { appsWillLock },
  advanced: {
    summary: (schedules: number, isCommitted: boolean) => {
      if (schedules > 0) {
        return isCommitted ? `الجداول: ${schedules} · منع الإيقاف مفعّل` : `الجداول التلقائية: ${schedules}`;
      }
      return isCommitted ? "منع إيقاف الحماية مفعّل" : "تحكم في أوقات الحجب";
    },
  },
};
