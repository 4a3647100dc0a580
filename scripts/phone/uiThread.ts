import { noop } from 'es-toolkit';
import { findPlainCalls } from '../lib/findPlainCalls.ts';
import type { NativeModule } from './nativeModules.ts';

/** A value on its way to the UI thread. */
interface Parcel {
  __serializableRef: true;
  value: unknown;
}

interface Worklet {
  __initData: Parcel & { value: { code: Parcel & { value: string } } };
  __closure?: Parcel & { value: Parcel[] };
}

const pack = (value: unknown): Parcel => ({ __serializableRef: true, value });

/** Libraries also capture native functions, which can be called there but look like any other here. */
const OF_A_LIBRARY = /reactNative|gorhom/i;

/**
 * Nothing runs on this UI thread, so an animated style stays as it began. But what the app hands over to the thread is
 * checked, since a call that fails there ends the app.
 */
export function createUiThread(report: (problem: string) => void) {
  const withRest = (known: NativeModule) =>
    new Proxy(known, {
      get: (module, name) => module[String(name)] ?? (/^create(Serializable|Custom)/.test(String(name)) ? pack : noop),
    });

  const worklets = withRest({
    createSerializableWorklet(worklet: Worklet) {
      const code = worklet.__initData.value.code.value;
      const [, name = ''] = /function (\w+)/.exec(code) ?? [];
      const closure = worklet.__closure?.value.map(({ value }) => value) ?? [];
      for (const called of OF_A_LIBRARY.test(name) ? [] : findPlainCalls(code, closure)) {
        report(`${name} calls ${called} on the UI thread, which is no worklet: that ends the app`);
      }
      return pack(worklet);
    },
    createShareable: (_runtime: unknown, initial?: Parcel) => ({ value: initial?.value }),
    createSynchronizable: (initial?: Parcel) => ({ __synchronizableRef: true, value: initial?.value }),
    synchronizableGetDirty: (box: Parcel) => box.value,
    synchronizableGetBlocking: (box: Parcel) => box.value,
    synchronizableSetBlocking: (box: Parcel, next?: Parcel) =>
      void (box.value = next?.__serializableRef ? next.value : next),
  });
  return { worklets, reanimated: withRest({}) };
}
