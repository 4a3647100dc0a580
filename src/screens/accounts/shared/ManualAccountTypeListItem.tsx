/*
 * Draws a pressable line with an icon, a title and a chevron. The title takes the free width,
 * which keeps the chevron at the far edge, and what a press does is up to the caller.
 */
import { Icon, type IconName } from '@/components/kit/media/Icon';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';

interface Props {
  title: string;
  icon: IconName;
  onPress: () => void;
}

export function ManualAccountTypeListItem({ title, icon, onPress }: Props) {
  return (
    <QelPressable
      onPress={onPress}
      className="min-h-14 flex-row items-center gap-sm border-b border-divider-primary bg-background-primary px-default active:bg-background-primary-hover web:hover:bg-background-primary-hover"
    >
      <Icon name={icon} size={18} />
      <QelText size="sm" className="flex-1">
        {title}
      </QelText>
      <Icon name="chevron-right" size={18} color="content.secondary" />
    </QelPressable>
  );
}
