/*
 * Mirrors the shape of the theme as a tree of functions, for templates that are handed `{ theme }`
 * later. Building walks the source once and gives each leaf the path that led to it; calling a
 * leaf walks that path again through the theme it receives.
 */
import { mapValues } from 'es-toolkit';
import { makeTheme, type BaseTheme } from './Theme';

type ThemeProps = { theme: BaseTheme };
type Accessors<Source> = {
  readonly [Key in keyof Source]: Source[Key] extends object
    ? Accessors<Source[Key]>
    : (props: ThemeProps) => Source[Key];
};

const readPath = (theme: object, path: string[]) =>
  path.reduce<object>((node, key) => Reflect.get(node, key) as object, theme);

/** A tree of the theme's shape whose leaves read the same place in whichever theme they are handed. */
function makeDynamicTheme<Source extends object>(source: Source, path: string[] = []): Accessors<Source> {
  return mapValues(source, (value, key) => {
    const valuePath = [...path, String(key)];
    return value && typeof value === 'object'
      ? makeDynamicTheme(value, valuePath)
      : ({ theme }: ThemeProps) => readPath(theme, valuePath);
  }) as Accessors<Source>;
}

/**
 * The light theme lends only its keys, so a theme passed later must have the same paths.
 */
const dynamicTheme = makeDynamicTheme(makeTheme({ uiTheme: 'light' }));

export const {
  color,
  fontSize,
  fontFamily,
  spacing,
  radius,
  fontWeight,
  transition,
  breakPoints,
  backgroundBlur,
  variables,
} = dynamicTheme;
