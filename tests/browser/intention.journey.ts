import { journey } from "./journey";

journey("The return key ends an intention without breaking its line", async ({ page, step }) => {
  await page.goto("/");
  const field = page.getByLabel("نية التركيز");
  await step("write", () => field.fill("قراءة الفصل الثالث"));
  // In the middle of the text, where a new line would stay.
  await field.press("ArrowRight");
  await field.press("ArrowRight");
  await step("end", () => field.press("Enter"));
  await page.getByLabel("تعديل النية: قراءة الفصل الثالث", { exact: true }).waitFor();
});
