/** Each choice leads to the app's link. In a popup the link goes to the page that began the sign-in instead. */
export function signInPage(choices: { label: string; query: string }[], appOrigin?: string): string {
  const links = choices.map(({ label, query }) => `<a href="vererazu://account/apple?${query}">${label}</a>`);
  return `<!doctype html>
<html lang="ar" dir="rtl">
<meta name="viewport" content="width=device-width, initial-scale=1">
<link rel="icon" href="data:,">
<title>تسجيل دخول تجريبي</title>
<style>
  body { font: 18px sans-serif; max-width: 320px; margin: 48px auto; text-align: center; color: #1d2b26 }
  a { display: block; margin: 12px 0; padding: 14px; border: 1px solid #326b57; border-radius: 28px; color: #326b57; text-decoration: none }
</style>
<h1>اختر حسابًا تجريبيًا</h1>
${links.join("\n")}
<script>
  const appOrigin = decodeURIComponent("${encodeURIComponent(appOrigin ?? "")}");
  document.addEventListener("click", (event) => {
    if (!event.target.href || !window.opener || !appOrigin) return;
    event.preventDefault();
    window.opener.postMessage(event.target.href, appOrigin);
  });
</script>
</html>`;
}
