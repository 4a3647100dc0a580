// The parts of the native projects that depend on the build's settings, which `.env.example` lists.

const env = process.env;
const isOn = (value) => value === '1' || value === 'true';

/** Both libraries ask for theirs as soon as they are installed, and Apple signs only what the app's id is allowed. */
function withUsedEntitlements(config) {
  // Every build reads this file; only the one that writes the native projects needs the library.
  const { withEntitlementsPlist } = require('expo/config-plugins');
  return withEntitlementsPlist(config, (project) => {
    if (!isOn(env.EXPO_PUBLIC_APPLE_SIGN_IN)) delete project.modResults['com.apple.developer.applesignin'];
    if (!isOn(env.EXPO_PUBLIC_PUSH)) delete project.modResults['aps-environment'];
    return project;
  });
}

/** The icons that people choose from. The library's own plugin would declare them for Android too, where none is built. */
function withAppIcons(config) {
  const { readdirSync } = require('node:fs');
  const plugin = 'expo-alternate-app-icons/plugin/build/ios';
  const { withAlternateAppIconsGenerator } = require(`${plugin}/withAlternateAppIconsGenerator`);
  const { withXcodeProjectUpdate } = require(`${plugin}/withXcodeProjectUpdate`);

  const files = readdirSync(`${__dirname}/assets/appIcons`).filter((file) => file.endsWith('.png'));
  const icons = files.map((file) => ({ name: file.replace('.png', ''), ios: `assets/appIcons/${file}` }));
  // The project file needs quotes around a name with a hyphen, and the library writes it as it is.
  const names = icons.map(({ name }) => `"${name}"`);
  return withXcodeProjectUpdate(withAlternateAppIconsGenerator(config, icons), names);
}

/** Google's sign-in returns to an iOS app through its client id read backwards. */
const googlePlugins = (clientId) =>
  clientId
    ? [['@react-native-google-signin/google-signin', { iosUrlScheme: clientId.split('.').reverse().join('.') }]]
    : [];

/**
 * The template signs releases with a key that everybody has: another app signed with it would pass as an update, and find
 * the sign-in. Gradle reads the key as it builds, so that its password is written nowhere, and without one signs nothing.
 */
function withOwnSigningKey(config) {
  const { withAppBuildGradle } = require('expo/config-plugins');
  const keyFile = "System.getenv('QUORVAN_ANDROID_KEY_FILE')";
  const key = `
        if (${keyFile}) release {
            storeFile rootDir.parentFile.toPath().resolve(${keyFile}).toFile()
            storePassword System.getenv('QUORVAN_ANDROID_KEY_PASSWORD')
            keyAlias System.getenv('QUORVAN_ANDROID_KEY_ALIAS')
            keyPassword System.getenv('QUORVAN_ANDROID_KEY_PASSWORD')
        }`;
  return withAppBuildGradle(config, (project) => {
    const { contents } = project.modResults;
    // Without `--clean`, the file is as the last run left it.
    if (contents.includes(keyFile)) return project;
    const unsigned = contents.replace(
      /(?<=buildTypes \{.*release \{.*)signingConfig signingConfigs\.debug/s,
      `if (${keyFile}) signingConfig signingConfigs.release`,
    );
    if (unsigned === contents) throw new Error('The template signs Android releases in another way than it did.');
    project.modResults.contents = unsigned.replace('signingConfigs {', (start) => start + key);
    return project;
  });
}

const HOME_NETWORKS = {
  '127.0.0.0': 8,
  '10.0.0.0': 8,
  '172.16.0.0': 12,
  '192.168.0.0': 16,
  '169.254.0.0': 16,
  '::1': 128,
  'fc00::': 7,
};

function isOnHomeNetwork(url) {
  const { BlockList, isIP } = require('node:net');
  const host = new URL(url).hostname.replace(/^\[|\]$/g, '');
  if (!isIP(host)) return /^[^.]+$|\.(local|lan|internal|home\.arpa)$/.test(host);
  const networks = new BlockList();
  for (const [start, prefix] of Object.entries(HOME_NETWORKS)) networks.addSubnet(start, prefix, `ipv${isIP(start)}`);
  return networks.check(host, `ipv${isIP(host)}`);
}

/** Android allows plain traffic to every server or to none, so only a server at home may ask for it. */
function withPlainTrafficAtHome(config) {
  const { withAndroidManifest } = require('expo/config-plugins');
  const url = env.EXPO_PUBLIC_API_URL;
  const isPlain = url?.startsWith('http://') ?? false;
  return withAndroidManifest(config, (project) => {
    if (isPlain && !isOnHomeNetwork(url)) {
      throw new Error(`EXPO_PUBLIC_API_URL is ${url}, but only a server on your home network can do without https.`);
    }
    project.modResults.manifest.application[0].$['android:usesCleartextTraffic'] = String(isPlain);
    return project;
  });
}

/** Only links under this path are the app's: the rest of the site stays in the browser. */
const APP_LINK_PATH = '/links/';

function declareAppLinks(webAppUrl) {
  if (!webAppUrl?.startsWith('https://')) return {};
  const host = new URL(webAppUrl).hostname;
  return {
    ios: { associatedDomains: [`applinks:${host}`] },
    android: {
      intentFilters: [
        {
          action: 'VIEW',
          autoVerify: true,
          category: ['BROWSABLE', 'DEFAULT'],
          data: [{ scheme: 'https', host, pathPrefix: APP_LINK_PATH }],
        },
      ],
    },
  };
}

module.exports = ({ config }) => {
  const appLinks = declareAppLinks(env.EXPO_PUBLIC_WEB_APP_URL);
  return {
    ...config,
    // A browser gets the configuration without its phone parts.
    extra: { androidPackage: config.android.package },
    ios: { ...config.ios, ...appLinks.ios },
    android: { ...config.android, ...appLinks.android, googleServicesFile: env.QUORVAN_FIREBASE_FILE || undefined },
    plugins: [
      // The first to be declared is the last to change a file.
      withUsedEntitlements,
      withAppIcons,
      withOwnSigningKey,
      withPlainTrafficAtHome,
      ...config.plugins,
      // Below Android 11, another app can put its screen into this one.
      ['expo-build-properties', { android: { minSdkVersion: 30 } }],
      ...googlePlugins(env.EXPO_PUBLIC_GOOGLE_IOS_CLIENT_ID),
    ],
  };
};
