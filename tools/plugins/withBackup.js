const { mkdirSync, writeFileSync } = require("node:fs");
const { dirname, join } = require("node:path");
const { AndroidConfig, withAndroidManifest, withDangerousMod } = require("expo/config-plugins");

/** The plan, the cards, the habits and all else that the user has entered. */
const RECORDS = `<include domain="database" path="." />
<include domain="file" path="SQLite" />`;

const pictures = (flags = "") => `<include domain="file" path="card-images"${flags} />`;

/**
 * What is not named stays behind: secrets, which another phone can't decrypt; notifications that it has no
 * alarms for; and what can be downloaded again. The cloud refuses a backup above 25 MB as a whole, so
 * pictures come along only from phone to phone.
 */
const FILES = {
  "xml/data_extraction_rules.xml": `<data-extraction-rules>
<cloud-backup>
${RECORDS}
</cloud-backup>
<device-transfer>
${RECORDS}
${pictures()}
</device-transfer>
</data-extraction-rules>`,
  // Up to Android 11; the flag is known since 9, and an older one would refuse the whole file for it.
  "xml/backup_rules.xml": `<full-backup-content>
${RECORDS}
</full-backup-content>`,
  "xml-v28/backup_rules.xml": `<full-backup-content>
${RECORDS}
${pictures(' requireFlags="deviceToDeviceTransfer"')}
</full-backup-content>`,
};

/** What Android's own backup brings to a new phone. */
module.exports = (config) => withFiles(withRules(config));

function withRules(config) {
  return withAndroidManifest(config, (native) => {
    const application = AndroidConfig.Manifest.getMainApplicationOrThrow(native.modResults);
    application.$["android:fullBackupContent"] = "@xml/backup_rules";
    application.$["android:dataExtractionRules"] = "@xml/data_extraction_rules";
    return native;
  });
}

function withFiles(config) {
  const write = (native) => {
    const resources = join(native.modRequest.platformProjectRoot, "app/src/main/res");
    for (const [name, content] of Object.entries(FILES)) {
      const path = join(resources, name);
      mkdirSync(dirname(path), { recursive: true });
      writeFileSync(path, `<?xml version="1.0" encoding="utf-8"?>\n${content}\n`);
    }
    return native;
  };
  return withDangerousMod(config, ["android", write]);
}
