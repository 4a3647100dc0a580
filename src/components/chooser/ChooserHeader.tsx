import { Keyboard } from 'react-native';
import { SearchBar } from '@/components/kit/inputs/SearchBar';
import { NavBar } from '@/navigation/bars/NavBar';
import { useModalLabel } from '@/navigation/useModalLabel';
import { useNavigation } from '@/navigation/useNavigation';
import { QelSpinner } from '../qel/QelSpinner';
import { QelText } from '../qel/QelText';
import { QelView } from '../qel/QelView';

type Props = {
  title: string;
  /** What is being changed. */
  subject: string;
  isSaving?: boolean;
  search: string;
  searchPlaceholder: string;
  autoFocus?: boolean;
  onChangeSearch: (search: string) => void;
};

/** The top of a screen that changes one value of a record. It lies under a transparent bar, whose button closes it. */
export function ChooserHeader(props: Props) {
  const { title, subject, isSaving, search, searchPlaceholder, autoFocus, onChangeSearch } = props;
  const { goBack } = useNavigation();
  useModalLabel(title);

  const close = () => {
    Keyboard.dismiss();
    goBack();
  };

  return (
    <QelView className="gap-sm border-b border-divider-primary bg-background-primary p-default">
      <NavBar right={{ icon: 'x', onPress: close }} />
      <QelView className="gap-3xs pr-4xl">
        <QelText role="heading" size="xs" weight="bold" color="secondary" className="uppercase tracking-wide">
          {title}
        </QelText>
        <QelView className="flex-row items-center gap-xs">
          <QelText size="20" weight="medium" numberOfLines={1} className="shrink">
            {subject}
          </QelText>
          {isSaving && <QelSpinner size="xs" />}
        </QelView>
      </QelView>
      <SearchBar
        theme="light"
        value={search}
        placeholder={searchPlaceholder}
        autoFocus={autoFocus}
        onChangeText={onChangeSearch}
      />
    </QelView>
  );
}
