import type { PropsWithChildren, ReactNode } from 'react';
import { SafeAreaView } from 'react-native-safe-area-context';
import { useNavigationContextSafe } from '@/navigation/NavigationContext';
import { ChoiceKeys } from '@/platform/ChoiceKeys';
import { ChooserHeader } from '../chooser/ChooserHeader';
import { SearchBar } from '../kit/inputs/SearchBar';
import { Screen, type ScreenProps } from '../kit/layout/Screen';
import { SearchHeader } from '../kit/lists/SearchHeader';
import { CloseBar, type CloseBarProps } from './CloseBar';

type Props = PropsWithChildren<{
  title?: string;
  /** Whose value is changed, if the choice belongs to one record. Its route then has the `transparentHeader`. */
  subject?: string;
  search?: string;
  /** Without it there is no search, as for a handful of choices. */
  onChangeSearch?: (search: string) => void;
  onClearSearch?: () => void;
  searchPlaceholder?: string;
  isSaving?: boolean;
  onClose?: () => void;
  /** In the top bar, before the X. */
  action?: CloseBarProps['action'];
  /** Only for several choices, which need a button that confirms them. */
  footer?: ReactNode;
  screenError?: ScreenProps['screenError'];
}>;

/** A screen on which something is chosen from a list, which is its children. */
export function ChooserPage({ title = '', subject, search, onChangeSearch, isSaving, ...props }: Props) {
  const isInView = useNavigationContextSafe()?.hasAppeared ?? false;
  const isOfRecord = subject !== undefined;
  const field = {
    autoFocus: true,
    value: search,
    placeholder: props.searchPlaceholder,
    onChangeText: onChangeSearch,
    onClear: props.onClearSearch,
  };
  const top = isOfRecord ? (
    <SafeAreaView edges={['top']}>
      <ChooserHeader title={title} subject={subject} isSaving={isSaving}>
        {onChangeSearch && <SearchBar theme="light" {...field} />}
      </ChooserHeader>
    </SafeAreaView>
  ) : (
    onChangeSearch && <SearchHeader {...field} />
  );

  return (
    <>
      <CloseBar
        title={isOfRecord ? undefined : title}
        isBusy={isSaving && !isOfRecord}
        onClose={props.onClose}
        action={props.action}
      />
      <Screen backgroundColor="background.primary" screenError={props.screenError}>
        <ChoiceKeys search={top} isInView={isInView}>
          {props.children}
        </ChoiceKeys>
        {props.footer}
      </Screen>
    </>
  );
}
