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
  const usesCleartextTraffic = env.EXPO_PUBLIC_API_URL?.startsWith('http://') ?? false;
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
      ...config.plugins,
      ['expo-build-properties', { android: { usesCleartextTraffic } }],
      ...googlePlugins(env.EXPO_PUBLIC_GOOGLE_IOS_CLIENT_ID),
    ],
  };
};
