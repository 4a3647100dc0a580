import { useImperativeHandle, type ReactNode, type Ref } from 'react';
import { Pressable, ScrollView, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { cn } from '@/theme/classNames';
import { spacePx } from '@/theme/tokens';
import { FadeInView } from '../motion/FadeInView';
import { MenuModal } from './menu/MenuModal';
import { Text } from '../text/Text';
import { useMenu } from './menu/useMenu';

export type ActionSheetOption = { title: string; onPress?: () => void; style?: 'default' | 'destructive' };
export type ActionSheetHandle = { show: () => void };

export type ActionSheetProps = {
  options: readonly ActionSheetOption[];
  title?: string;
  /** Called whenever the sheet has closed, after the chosen option if there was one. */
  onClose?: () => void;
  /** Drawn in place; usually the button that opens the sheet. */
  children?: ReactNode;
  ref?: Ref<ActionSheetHandle>;
};

type RowProps = ActionSheetOption & { hasDivider?: boolean; isStrong?: boolean };

function Row({ title, style, onPress, hasDivider, isStrong }: RowProps) {
  return (
    <Pressable
      role="button"
      onPress={onPress}
      className={cn(
        'min-h-14 justify-center px-default py-sm web:focus-visible:rounded-xl active:bg-background-primary-hover web:hover:bg-background-primary-hover',
        hasDivider && 'border-t border-divider-primary',
      )}
    >
      <Text
        fontStyle={isStrong ? 'medium' : 'book'}
        color={style === 'destructive' ? 'content.danger' : 'content.primary'}
        className="text-center"
      >
        {title}
      </Text>
    </Pressable>
  );
}

/** A list of choices that slides up from the bottom when its handle's `show` is called. */
export function ActionSheet({ options, title, onClose, children, ref }: ActionSheetProps) {
  const { open, close, choose, modalProps } = useMenu();
  useImperativeHandle(ref, () => ({ show: open }), [open]);

  const onClosed = () => {
    modalProps.onClosed();
    onClose?.();
  };

  return (
    <>
      {children}
      <MenuModal isDimmed label={title ?? 'Options'} {...modalProps} onClosed={onClosed}>
        <ActionSheetPanel>
          <View className="shrink overflow-hidden rounded-xl bg-background-primary">
            {!!title && (
              <Text size="small" color="content.secondary" className="px-default py-sm text-center">
                {title}
              </Text>
            )}
            <ScrollView alwaysBounceVertical={false}>
              {options.map((option, index) => (
                <Row key={index} {...option} hasDivider={index > 0 || !!title} onPress={() => choose(option.onPress)} />
              ))}
            </ScrollView>
          </View>
          <View className="overflow-hidden rounded-xl bg-background-primary">
            <Row isStrong title="Cancel" onPress={close} />
          </View>
        </ActionSheetPanel>
      </MenuModal>
    </>
  );
}

export function ActionSheetPanel({ children }: { children: ReactNode }) {
  const { bottom } = useSafeAreaInsets();
  return (
    <FadeInView duration={180} startTranslateY={48} style={[styles.panel, { marginBottom: bottom + spacePx.sm }]}>
      {children}
    </FadeInView>
  );
}

const styles = StyleSheet.create({
  panel: {
    alignSelf: 'center',
    width: '100%',
    maxWidth: 480,
    maxHeight: '80%',
    marginTop: 'auto',
    paddingHorizontal: spacePx.sm,
    gap: spacePx.xs,
  },
});
