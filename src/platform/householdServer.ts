import { TurboModuleRegistry, type TurboModule } from 'react-native';

const PORT = 8000;
const DEVELOPMENT_HOST = /^https?:\/\/(\[[^\]]+\]|[^/:]+)/;

interface SourceCode extends TurboModule {
  readonly getConstants: () => { scriptURL: string | null };
}

/** The household server runs on the machine that serves the development build, or else on this one. */
export function getHouseholdServerUrl(): string {
  const bundleUrl = TurboModuleRegistry.get<SourceCode>('SourceCode')?.getConstants().scriptURL ?? '';
  return `http://${DEVELOPMENT_HOST.exec(bundleUrl)?.[1] ?? '127.0.0.1'}:${PORT}`;
}
