/*
 * Draws a round avatar in layers: initials or an icon at the bottom, and a picture over them once
 * it has loaded. The root either builds these layers from `name`, `src` and `fallback`, or takes
 * its children in their place. It shares its size through context, from which the fallback picks
 * its text and icon size.
 */
import { createContext, use, useState, type PropsWithChildren } from 'react';
import { StyleSheet } from 'react-native';
import { usePictureRetry } from '@/lib/hooks/usePictureRetry';
import { Picture, type PictureProps } from '@/platform/Picture';
import { cn } from '@/theme/classNames';
import { QelDynamicIcon } from './QelIcon';
import { QelText } from './QelText';
import { QelView, type QelViewProps } from './QelView';

/**
 * `box` sizes the circle, `text` the initials and `icon` the generic figure; the three have to
 * grow together.
 */
const SIZES = {
  xs: { box: 'size-5', text: '2xs', icon: 12 },
  sm: { box: 'size-6', text: '2xs', icon: 14 },
  md: { box: 'size-8', text: 'xs', icon: 18 },
  lg: { box: 'size-10', text: 'sm', icon: 20 },
  xl: { box: 'size-12', text: 'lg', icon: 24 },
  '2xl': { box: 'size-16', text: 'xl', icon: 32 },
} as const;

export type QelAvatarSize = keyof typeof SIZES;

export type QelAvatarProps = QelViewProps & {
  name?: string | null;
  src?: string | null;
  size?: QelAvatarSize;
  /** Shown in place of the initials. */
  fallback?: string;
};

/**
 * "md" also applies to a fallback used outside a root.
 */
const SizeContext = createContext<QelAvatarSize>('md');

/** The first letters of the first and the last word; the smallest avatars have room for one only. */
function getInitials(name: string, size: QelAvatarSize) {
  // `Array.from` splits by code point, so a letter or emoji made of two UTF-16 units isn't cut in
  // half. "Maya Okafor" gives M and O, hence "MO", or "M" at "xs" and "sm". A single word leaves
  // `others` empty and gives one letter; a blank name gives an empty string.
  const [first = '', ...others] = name
    .trim()
    .split(/\s+/)
    .map((word) => Array.from(word)[0]);
  return (size === 'xs' || size === 'sm' ? first : first + (others.at(-1) ?? '')).toUpperCase();
}

/** Lies over the fallback, which shows until the picture has loaded, and for good if it never does. */
function QelAvatarImage({ source }: Pick<PictureProps, 'source'>) {
  const [isLoaded, setIsLoaded] = useState(false);
  // The picture below takes `key` from the hook, so a new key mounts it afresh and starts another
  // load.
  const { key, noteFailure } = usePictureRetry();

  function handleError() {
    noteFailure();
    setIsLoaded(false);
  }

  // The background comes with the loaded picture, so that the initials don't show through its
  // transparent parts. Before that, the layer lets them be seen.
  return (
    <QelView aria-hidden className={cn('absolute inset-0 z-1', isLoaded && 'bg-background-primary')}>
      <Picture
        key={key}
        source={source}
        style={styles.picture}
        onLoad={() => setIsLoaded(true)}
        onError={handleError}
      />
    </QelView>
  );
}

function QelAvatarFallback({ children }: PropsWithChildren) {
  const { text, icon } = SIZES[use(SizeContext)];
  // An empty string counts as no children too, so a blank name ends in the icon.
  if (!children) return <QelDynamicIcon name="user" size={icon} color="content.secondary" />;
  return (
    <QelText size={text} weight="medium" color="secondary" allowFontScaling={false}>
      {children}
    </QelText>
  );
}

/**
 * The automatic picture is keyed by `src`: a new address starts with `isLoaded` false, and the
 * fallback shows again until it has loaded. Any `children` other than null or undefined turn off
 * both automatic layers.
 */
function QelAvatarRoot({
  name,
  src,
  size = 'md',
  fallback,
  accessibilityLabel,
  className,
  children,
  ...props
}: QelAvatarProps) {
  // With no label, the view gets no image role or name. The caller's other props are spread later
  // and can override these.
  const label = accessibilityLabel ?? name;
  return (
    <SizeContext value={size}>
      <QelView
        {...(label && { accessible: true, role: 'img', 'aria-label': label })}
        {...props}
        className={cn(
          'items-center justify-center overflow-hidden rounded-round bg-background-tertiary',
          SIZES[size].box,
          className,
        )}
      >
        {children ?? (
          <>
            <QelAvatarFallback>{fallback ?? (name && getInitials(name, size))}</QelAvatarFallback>
            {!!src && <QelAvatarImage key={src} source={{ uri: src }} />}
          </>
        )}
      </QelView>
    </SizeContext>
  );
}

export const QelAvatar = Object.assign(QelAvatarRoot, {
  Root: QelAvatarRoot,
  Image: QelAvatarImage,
  Fallback: QelAvatarFallback,
});

const styles = StyleSheet.create({ picture: { width: '100%', height: '100%' } });
