/*
 * Draws a coloured message strip with an optional icon and actions. The short form wraps its
 * children in a description and hands over to the root, which picks the background and shares the
 * variant through context. The icon, title and description read that context to find their colour,
 * so the variant is set once, on the root. The root also puts the icon first and the actions last,
 * whatever order they were written in.
 */
import { LinearGradient } from 'expo-linear-gradient';
import { createContext, use, type ComponentProps, type ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import { tv } from '@/theme/classNames';
import { useTheme } from '@/theme/useTheme';
import { QelDynamicIcon, QelIconDefaults } from './QelIcon';
import { QelText } from './QelText';
import { QelView } from './QelView';
import { flattenFragments, isPart } from './compound/slots';

const bannerClasses = tv({
  slots: {
    root: 'flex-row items-start gap-sm overflow-hidden rounded-lg px-default py-sm',
    icon: 'min-h-5 justify-center',
    body: 'flex-1 gap-3xs self-center',
    actions: 'flex-row items-center gap-xs self-center',
  },
  variants: {
    variant: {
      info: { root: 'bg-background-info' },
      success: { root: 'bg-background-success' },
      warning: { root: 'bg-background-warning' },
      error: { root: 'bg-background-danger' },
      plain: { root: 'border border-divider-primary bg-background-primary' },
      brand: { root: 'bg-background-brand' },
      gradient: {},
    },
  },
});

/**
 * The colour name serves twice: as the text colour and, after 'content.', as the icon colour, so
 * error gives 'danger' and 'content.danger'. It must be valid in both places.
 */
const LOOKS = {
  info: { color: 'info', icon: 'info' },
  success: { color: 'success', icon: 'check-circle' },
  warning: { color: 'warning', icon: 'alert-triangle' },
  error: { color: 'danger', icon: 'alert-circle' },
  plain: { color: 'primary', icon: 'info' },
  brand: { color: 'white', icon: 'sparkles' },
  gradient: { color: 'white', icon: 'sparkles' },
} as const;

type QelBannerVariant = keyof typeof LOOKS;

type ViewProps = ComponentProps<typeof QelView>;
type TextProps = ComponentProps<typeof QelText>;
type RootProps = ViewProps & { variant?: QelBannerVariant };

const VariantContext = createContext<QelBannerVariant>('info');
/**
 * Outside a root this falls back to the info look, the context's default.
 */
const useLook = () => LOOKS[use(VariantContext)];

function GradientFill() {
  const { gradientRed, gradientOrange } = useTheme().variables.color.background;
  return (
    <LinearGradient
      colors={[gradientRed, gradientOrange]}
      start={[0, 0]}
      end={[1, 0]}
      style={StyleSheet.absoluteFill}
    />
  );
}

/** Takes its parts flat, and stacks whatever is neither the icon nor the actions between those two. */
function Root({ variant = 'info', className, children, ...props }: RootProps) {
  const classes = bannerClasses({ variant });
  // Fragments are opened first, so an icon or actions inside one are still found.
  const parts = flattenFragments(children);
  const icons = parts.filter((part) => isPart(part, Icon));
  const actions = parts.filter((part) => isPart(part, Actions));
  const body = parts.filter((part) => !isPart(part, Icon) && !isPart(part, Actions));

  // The gradient comes before the other children so that they are painted over it; it fills the
  // root, whose overflow-hidden clips it to the rounded corners. The alert role is set before the
  // props, so a caller can replace it.
  return (
    <VariantContext value={variant}>
      <QelView role={variant === 'error' ? 'alert' : undefined} className={classes.root({ className })} {...props}>
        {variant === 'gradient' && <GradientFill />}
        {icons}
        <QelView className={classes.body()}>{body}</QelView>
        {actions}
      </QelView>
    </VariantContext>
  );
}

/** Without a child it shows the icon of the banner's variant. */
function Icon({ className, children, ...props }: ViewProps) {
  const look = useLook();
  return (
    <QelView className={bannerClasses().icon({ className })} {...props}>
      <QelIconDefaults value={{ size: 'md', color: `content.${look.color}` }}>
        {children ?? <QelDynamicIcon name={look.icon} />}
      </QelIconDefaults>
    </QelView>
  );
}

function Title(props: TextProps) {
  // The look's colour stands before the props, so a color prop overrides it.
  return <QelText size="sm" weight="medium" color={useLook().color} {...props} />;
}

function Description(props: TextProps) {
  return <QelText size="sm" color={useLook().color} {...props} />;
}

function Actions({ className, ...props }: ViewProps) {
  return <QelView className={bannerClasses().actions({ className })} {...props} />;
}

/** `icon` left out shows the variant's own; null shows none. */
function ShortForm({ icon, children, ...props }: RootProps & { icon?: ReactNode }) {
  // An undefined icon must still render Icon, whose ?? then falls back to the variant's own, so
  // the test is for null alone.
  return (
    <Root {...props}>
      {icon !== null && <Icon>{icon}</Icon>}
      <Description>{children}</Description>
    </Root>
  );
}

export const QelBanner = Object.assign(ShortForm, { Root, Icon, Title, Description, Actions });
