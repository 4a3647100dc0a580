import { useSyncExternalStore, type ComponentType } from 'react';
import { createEmitter } from '@common/lib/createEmitter';
import { combineOptions } from './options';
import type { ComponentLayout, Options, Props } from './types';

interface Registration {
  Component: ComponentType<Props & { componentId: string }>;
  options?: Options | ((props: Props & { componentId: string }) => Options);
}

/** What the layer knows about one id. Props stay here, by reference: the navigation state would freeze them. */
interface Item {
  name?: string;
  passProps: Props;
  options: Options;
  /** Stands for a screen, and passes to the one that takes its place in a new root. */
  identity?: object;
}

const NO_OPTIONS: Options = {};
const registrations = new Map<string, Registration>();
const items = new Map<string, Item>();
const changes = createEmitter();
let defaultOptions = NO_OPTIONS;
let serial = 0;

export const notifyViews = changes.emit;

/** Follows a value of the layer; `read` must give the same value while nothing changed. */
export function useLayerValue<T>(read: () => T): T {
  return useSyncExternalStore(changes.subscribe, read, read);
}

export const newId = (kind: string) => `${kind}-${++serial}`;
export const getRegistration = (name: string) => registrations.get(name);
export const getItem = (id: string) => items.get(id);
export const getOptions = (id: string | undefined) => items.get(id ?? '')?.options ?? NO_OPTIONS;
/** Whether the screen holds a form that somebody has changed. */
export const isChanged = (id: string) => getOptions(id).modal?.hasChanges === true;
export const useOptions = (id: string | undefined) => useLayerValue(() => getOptions(id));

/** Props are checked where a layout is made; from here on the layer only hands them through. */
export function registerLayerComponent<Own extends object>(
  name: string,
  Component: ComponentType<Own>,
  options?: Options | ((props: never) => Options),
) {
  registrations.set(name, { Component, options } as Registration);
}

/** The options under those of everything that is shown from now on. */
export function setLayerDefaults(options: Options) {
  defaultOptions = options;
}

function write(id: string, item: Item) {
  items.set(id, item);
  notifyViews();
}

/** Records a stack, a tab bar or another holder of screens. */
export function addNode(id: string, options?: Options) {
  write(id, { passProps: {}, options: combineOptions(defaultOptions, options) });
}

export function addComponent({ id = newId('component'), name, passProps = {}, options }: ComponentLayout) {
  const source = registrations.get(name)?.options;
  const own = typeof source === 'function' ? source({ ...passProps, componentId: id }) : source;
  write(id, { name, passProps, options: combineOptions(defaultOptions, own, options), identity: {} });
  return id;
}

export function mergeItemOptions(id: string, options: Options) {
  const item = items.get(id);
  if (item) write(id, { ...item, options: combineOptions(item.options, options) });
}

export function mergeItemProps(id: string, props: Props) {
  const item = items.get(id);
  if (item) write(id, { ...item, passProps: { ...item.passProps, ...props } });
}

export function setItemIdentity(id: string, identity: object | undefined) {
  const item = items.get(id);
  if (item) write(id, { ...item, identity });
}

export function forgetItems(ids: readonly string[]) {
  if (ids.filter((id) => items.delete(id)).length > 0) notifyViews();
}
