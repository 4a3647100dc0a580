/*
 * Runs the app's own config plugins on Android project files and checks what they change. No
 * project is generated: a plugin's mod is called directly with the contents of one file.
 */
import { execFileSync } from 'node:child_process';
import appJson from '../../app.json';

const TEMPLATE = require.resolve('expo/template.tgz');
/**
 * The file is unpacked to standard output, so nothing is written to disk.
 */
const readTemplate = (path: string) =>
  execFileSync('tar', ['-xzOf', TEMPLATE, `package/android/${path}`], { encoding: 'utf8' });

type Project<Results> = { modResults: Results };
type Mod = <Results>(project: Project<Results> & { modRequest: object }) => Promise<Project<Results>>;
type Config = { name: string; slug: string; mods?: { android: Record<string, Mod> } };
type Plugin = (config: Config) => Config;

/** What one of the app's own plugins makes of a file of the Android project. */
async function change<Results>(pluginName: string, file: string, modResults: Results) {
  const readAppConfig = jest.requireActual<(input: object) => { plugins: Plugin[] }>('../../app.config');
  // Plugins are found by the name of their function, so renaming one makes the call below throw.
  const plugin = readAppConfig({ config: appJson.expo }).plugins.find(({ name }) => name === pluginName);
  const { mods } = plugin!({ name: 'Quorvan', slug: 'quorvan' });
  return (await mods!.android[file]!({ modResults, modRequest: {} })).modResults;
}

test('only a key of its own signs a release for Android', async () => {
  const sign = (contents: string) => change('withOwnSigningKey', 'appBuildGradle', { contents });
  const { contents } = await sign(readTemplate('app/build.gradle'));
  // Keeps what follows the opening of the release block in `buildTypes`. The `s` flag lets the dot
  // cross line breaks.
  const [, release] = contents.split(/buildTypes \{.*? release \{/s);
  expect(release).toContain("if (System.getenv('QUORVAN_ANDROID_KEY_FILE')) signingConfig signingConfigs.release");
  expect(release).not.toContain('signingConfigs.debug');
  // A second run over its own result must change nothing.
  expect(await sign(contents)).toEqual({ contents });
});

describe('the API without https', () => {
  const url = process.env.EXPO_PUBLIC_API_URL;
  afterEach(() => {
    // Assigning undefined to an environment variable would store the text "undefined", so one that
    // was unset is deleted.
    if (url === undefined) delete process.env.EXPO_PUBLIC_API_URL;
    else process.env.EXPO_PUBLIC_API_URL = url;
  });

  test.each([
    ['192.168.1.20:8000', true],
    ['172.31.0.1', true],
    ['[fd00::1]', true],
    ['raspberry.local', true],
    ['172.32.0.1', false],
    ['[2001:db8::1]', false],
    ['10.example.com', false],
  ])('is allowed at %s: %s', async (host, isAllowed) => {
    process.env.EXPO_PUBLIC_API_URL = `http://${host}`;
    const application = { $: {} };
    const changed = change('withPlainTrafficAtHome', 'manifest', { manifest: { application: [application] } });
    if (!isAllowed) return expect(changed).rejects.toThrow('home network');
    await changed;
    expect(application.$).toEqual({ 'android:usesCleartextTraffic': 'true' });
  });
});
