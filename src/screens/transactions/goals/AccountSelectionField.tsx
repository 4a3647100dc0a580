/*
 * Draws a pressable row for the account that is to answer for a goal's spending, with a caption
 * above and an explanation below. It keeps no state: the parent supplies the chosen account and
 * the error, and decides what a press does. Without an account, the row shows a prompt in the
 * secondary colour and a logo without an image address.
 */
import { View } from 'react-native';
import { FormFieldErrorContainer } from '@/components/forms/FormFieldErrorContainer';
import type { ListSelectionOption } from '@/components/kit/lists/ListSelection';
import { Icon } from '@/components/kit/media/Icon';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { fieldProps } from '@/platform/inputProps';
import { MerchantLogo } from '@/screens/merchants/shared/MerchantLogo';

/**
 * Used twice, as the visible caption and as the start of the row's accessible label, which would
 * otherwise not say what the account is for.
 */
const CAPTION = 'Account to reconcile external goal spending';

/**
 * The icon, title and subtitle are shown as given, so the caller has to format them. An undefined
 * account means that none is chosen.
 */
type Props = { account?: ListSelectionOption; error?: string; onPress: () => void };

/** Where a goal's money lies, for a purchase that was paid from elsewhere. */
export function AccountSelectionField({ account, error, onPress }: Props) {
  // The label and the press handler come after the spread fieldProps and so take precedence over
  // them. The subtitle is turned into a boolean before the check, so that an empty one does not
  // become a bare string inside a View, where React Native expects text to sit in a text
  // component.
  return (
    <View className="gap-xs">
      <QelText size="sm" weight="medium" color="secondary" className="px-default">
        {CAPTION}
      </QelText>
      <FormFieldErrorContainer errorText={error} textSize="xsmall">
        <QelPressable
          {...fieldProps}
          aria-label={`${CAPTION}: ${account?.title ?? 'Select account'}`}
          onPress={onPress}
          className="flex-row items-center gap-sm rounded-lg p-default active:bg-background-primary-hover web:hover:bg-background-primary-hover"
        >
          {account?.icon ?? <MerchantLogo size={40} />}
          <View className="flex-1">
            <QelText numberOfLines={1} color={account ? 'primary' : 'secondary'}>
              {account?.title ?? 'Select account'}
            </QelText>
            {!!account?.subtitle && (
              <QelText size="xs" color="secondary" className="tabular-nums">
                {account.subtitle}
              </QelText>
            )}
          </View>
          <Icon name="chevron-down" size={20} color="content.secondary" />
        </QelPressable>
      </FormFieldErrorContainer>
      <QelText size="xs" color="secondary" className="px-default">
        This purchase came from an account that isn&apos;t currently holding your goal savings. Choose the account where
        your goal funds are saved—we&apos;ll track it so you can move the money later.
      </QelText>
    </View>
  );
}
