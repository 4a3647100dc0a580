import { Icon, type IconName } from '@/components/kit/media/Icon';
import { QelButton } from '@/components/qel/QelButton';
import { QelEmpty } from '@/components/qel/QelEmpty';
import { useLinkAccount } from '@/screens/accounts/shared/useLinkAccount';

interface Props {
  title: string;
  description: string;
  icon?: IconName;
  buttonTitle?: string;
}

/** The body of a card that has nothing to show until an account of some kind is added. */
export function AddAccountEmpty({ icon, buttonTitle = 'Add account', ...texts }: Props) {
  const linkAccount = useLinkAccount();
  return (
    <QelEmpty {...texts} icon={icon && <Icon name={icon} size={24} color="content.secondary" />} className="grow">
      <QelEmpty.Actions>
        <QelButton size="md" onPress={() => linkAccount()}>
          {buttonTitle}
        </QelButton>
      </QelEmpty.Actions>
    </QelEmpty>
  );
}
