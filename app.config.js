// Google's sign-in returns to an iOS app through its client id read backwards, which only the build's settings know.
const googleClientId = process.env.EXPO_PUBLIC_GOOGLE_IOS_CLIENT_ID;
const googlePlugins = googleClientId
  ? [['@react-native-google-signin/google-signin', { iosUrlScheme: googleClientId.split('.').reverse().join('.') }]]
  : [];

module.exports = ({ config }) => ({ ...config, plugins: [...config.plugins, ...googlePlugins] });
