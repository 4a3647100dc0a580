/*
 * Lays out a figure, its label and a line of help text, either from props or from parts passed as
 * children. The root puts its variant into a context, and the value reads it there to pick its
 * colour, so a hand-placed value needs no variant of its own. Props and children can be mixed: the
 * parts made from props come first.
 */
import { partition } from 'es-toolkit';
import { Children, cloneElement, createContext, isValidElement, use, type ReactNode } from 'react';
import { cn } from '@/theme/classNames';
import { QelArrowDownIcon, QelArrowUpIcon, type QelIconProps } from './QelIcon';
import { QelText, type QelTextProps } from './QelText';
import { QelView, type QelViewProps } from './QelView';

const VALUE_CLASSES = {
  success: 'tabular-nums text-content-success',
  danger: 'tabular-nums text-content-danger',
  neutral: 'tabular-nums',
};

type Variant = keyof typeof VALUE_CLASSES;

/**
 * The default serves a value drawn outside a root.
 */
const VariantContext = createContext<Variant>('neutral');

function QelStatValueText({ children, size = '20', weight = 'medium', className, ...props }: QelTextProps) {
  const classes = cn(VALUE_CLASSES[use(VariantContext)], className);
  // A lone element is cloned rather than wrapped, so it must accept text props. Its own size and
  // weight win and its classes are merged last, but the other props given here replace its own.
  if (isValidElement<QelTextProps>(children)) {
    const own = children.props;
    return cloneElement(children, {
      ...props,
      size: own.size ?? size,
      weight: own.weight ?? weight,
      className: cn(classes, own.className),
    });
  }
  return (
    <QelText {...props} size={size} weight={weight} className={classes}>
      {children}
    </QelText>
  );
}

const Label = (props: QelTextProps) => <QelText size="sm" color="secondary" {...props} />;
const ValueUnit = ({ children, ...props }: QelTextProps) => (
  <QelText size="sm" weight="medium" color="secondary" {...props}>
    {' '}
    {children}
  </QelText>
);
const UpIndicator = (props: QelIconProps) => <QelArrowUpIcon size="sm" color="content.success" {...props} />;
const DownIndicator = (props: QelIconProps) => <QelArrowDownIcon size="sm" color="content.danger" {...props} />;

/**
 * The match is by component identity, so an indicator wrapped in another component counts as
 * words.
 */
const isIndicator = (node: ReactNode) =>
  isValidElement(node) && (node.type === UpIndicator || node.type === DownIndicator);

/** Indicators stand beside the text rather than in it, where a drawing would break the line. */
function HelpText({ children, ...props }: QelTextProps) {
  // `toArray` drops null and booleans and gives the elements keys, but does not open fragments, so
  // an indicator inside one stays in the text. Indicators are drawn first wherever they stood
  // among the children.
  const [indicators, words] = partition(Children.toArray(children), isIndicator);
  return (
    <QelView className="flex-row items-center gap-3xs">
      {indicators}
      <QelText size="xs" color="secondary" {...props}>
        {words}
      </QelText>
    </QelView>
  );
}

export type QelStatProps = QelViewProps & {
  variant?: Variant;
  value?: ReactNode;
  label?: ReactNode;
  helpText?: ReactNode;
};

/**
 * A value of 0 is drawn, since only null and undefined are left out, while a label or help text is
 * skipped when falsy.
 */
function QelStatRoot({ variant = 'neutral', value, label, helpText, className, children, ...props }: QelStatProps) {
  return (
    <VariantContext value={variant}>
      <QelView {...props} className={cn('gap-3xs', className)}>
        {value != null && <QelStatValueText>{value}</QelStatValueText>}
        {!!label && <Label>{label}</Label>}
        {!!helpText && <HelpText>{helpText}</HelpText>}
        {children}
      </QelView>
    </VariantContext>
  );
}

/** A figure with its label. */
export const QelStat = Object.assign(QelStatRoot, {
  Root: QelStatRoot,
  ValueText: QelStatValueText,
  ValueUnit,
  Label,
  HelpText,
  UpIndicator,
  DownIndicator,
});
