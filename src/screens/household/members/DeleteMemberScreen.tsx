/*
 * Removes a member from the household, or lets the current user leave it, after the name has been
 * typed as confirmation. Submitting the form runs `remove`, and success swaps the form for a
 * confirmation. For another member `onCompleted` follows at once. Whoever leaves gets a farewell
 * first, and `useFarewell` then completes and signs out. During such a removal a leaving mark is
 * set outside the component, and each way out has to clear it.
 */
import { once } from 'es-toolkit';
import { useEffect, useEffectEvent, useState } from 'react';
import { View } from 'react-native';
import { Field } from '@/components/forms/Field';
import { Form } from '@/components/forms/Form';
import { useFormContext } from '@/components/forms/FormContext';
import { RowGroup } from '@/components/forms/RowGroup';
import { Screen } from '@/components/kit/layout/Screen';
import { InformationItem, InformationList } from '@/components/kit/lists/InformationList';
import { CheckAnimation } from '@/components/kit/motion/CheckAnimation';
import { Markdown } from '@/components/kit/text/Markdown';
import { CloseBar } from '@/components/pages/CloseBar';
import { PageBody, PageFooter } from '@/components/pages/PageBody';
import { QelText } from '@/components/qel/QelText';
import { QelToast } from '@/components/qel/QelToast';
import { useToast } from '@/components/qel/useToast';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { useWrite } from '@/lib/graphQl/useWrite';
import { setLeaving } from '@/lib/rest/refusedToken';
import { signOut } from '@/lib/rest/session';
import { MEMBERS } from '@common/copy/members';
import { toNameKey } from '@common/rules/names';
import { DELETE_USER_FROM_HOUSEHOLD } from './documents';

const TOAST_MS = 3000;
/** Time for whoever leaves to read the farewell. */
const FAREWELL_MS = 5000;

type Values = { memberNameConfirmation: string };
type InnerFormProps = { name: string; isTryingToRemoveSelf?: boolean };

/**
 * Picks the wording for leaving or for removing someone else. Some texts are plain and others are
 * functions of the name; `fill` turns both into strings, so the form needn't tell them apart.
 */
function getTexts(name: string, isSelf: boolean) {
  const { DESCRIPTION, LIST_ITEMS, TITLE } = isSelf ? MEMBERS.REMOVE_SELF : MEMBERS.REMOVE_MEMBER;
  const fill = (text: string | ((member: string) => string)) => (typeof text === 'string' ? text : text(name));
  return { title: TITLE, description: fill(DESCRIPTION), items: LIST_ITEMS.map(fill) };
}

/**
 * A component of its own because it reads the typed value from the form's context, and so has to
 * be rendered inside `Form`.
 */
function DeleteHouseholdMemberConfirmationInnerForm({ name, isTryingToRemoveSelf = false }: InnerFormProps) {
  const { values } = useFormContext<Values>();
  const { title, description, items } = getTexts(name, isTryingToRemoveSelf);
  // Both sides go through `toNameKey`, so the typed name has to match by key and not letter for
  // letter. The button stays disabled until it does.
  const isConfirmed = toNameKey(values.memberNameConfirmation) === toNameKey(name);
  return (
    <>
      <PageBody>
        <Markdown>{description}</Markdown>
        <InformationList title={title}>
          {items.map((item) => (
            <InformationItem key={item} iconName="x-circle">
              <Markdown textSize="small">{item}</Markdown>
            </InformationItem>
          ))}
        </InformationList>
        <View className="gap-xs">
          <QelText size="sm" weight="bold">
            Type &quot;{name}&quot; to confirm deletion
          </QelText>
          <RowGroup>
            <Field.Text
              name="memberNameConfirmation"
              label={name}
              hideLabel
              labelOnTop
              placeholder={name}
              autoCorrect={false}
            />
          </RowGroup>
        </View>
      </PageBody>
      <PageFooter>
        <Form.Button title="Remove from household" disabled={!isConfirmed} />
      </PageFooter>
    </>
  );
}

/** Signs out whoever has left, once they have read it or closed the screen. */
function useFarewell(hasLeft: boolean, onCompleted: () => void) {
  // An effect event sees the latest `onCompleted` without being a dependency. A parent that passes
  // a new function on each render therefore doesn't restart the farewell.
  const finish = useEffectEvent(() => {
    onCompleted();
    // The mark was left on after the successful removal, to cover the farewell. It doesn't belong
    // to this component's state, so it would not go away with the screen.
    setLeaving(false);
    signOut();
  });
  useEffect(() => {
    if (!hasLeft) return undefined;
    // The timer and the cleanup both call this, and `once` keeps the second call from completing
    // and signing out again.
    const end = once(finish);
    const timer = setTimeout(end, FAREWELL_MS);
    // Runs when the screen closes. Closed after two seconds, it drops the remaining three and
    // signs out right away; without `end()` here, closing early would leave the person signed in
    // to a household they have left.
    return () => {
      clearTimeout(timer);
      end();
    };
  }, [hasLeft]);
}

type Props = {
  memberInfo: { id: string; name: string; isTryingToRemoveSelf?: boolean };
  onCompleted: () => void;
};

export function DeleteMemberScreen({ memberInfo: { id, name, isTryingToRemoveSelf }, onCompleted }: Props) {
  const [isRemoved, setIsRemoved] = useState(false);
  const toast = useToast(QelToast, { timeout: TOAST_MS });
  // The eviction runs when another member is removed. For someone leaving, the cache is left
  // alone, and the sign-out follows after the farewell.
  const deleteUser = useWrite(DELETE_USER_FROM_HOUSEHOLD, {
    update(cache) {
      // Takes the name off every cached account, transaction and picker as well.
      if (!isTryingToRemoveSelf) cache.evict({ id: cache.identify({ __typename: 'User', id }) });
    },
  });

  async function remove() {
    // What else the app asks for may be refused before this is answered.
    setLeaving(Boolean(isTryingToRemoveSelf));
    try {
      await deleteUser({ input: { userId: id } });
    } catch (error) {
      // The person is still a member after a failed write, so the mark must go. `isRemoved` is
      // still false, which keeps the form on screen for another try.
      setLeaving(false);
      return alertFailedWrite(error, { toast, title: MEMBERS.REMOVE_MEMBER.ERROR_MESSAGE });
    }
    // Set after the write has succeeded. It replaces the form with the confirmation and, for
    // someone leaving, starts the farewell.
    setIsRemoved(true);
    // Someone leaving is skipped here because `useFarewell` makes this call later. Making it in
    // both places would complete twice.
    if (!isTryingToRemoveSelf) onCompleted();
  }

  // Called on each render, as hooks must be; the condition goes in as an argument. It turns true
  // just for someone who has left, so removing another member signs nobody out.
  useFarewell(isRemoved && Boolean(isTryingToRemoveSelf), onCompleted);

  const { title } = getTexts(name, Boolean(isTryingToRemoveSelf));
  return (
    <Screen>
      <CloseBar title={title} />
      {isRemoved ? (
        <View className="items-center gap-sm p-3xl">
          <CheckAnimation size={80} />
          <QelText size="xl" weight="medium" className="text-center">
            {isTryingToRemoveSelf
              ? 'You were successfully removed from the household'
              : `${name} was removed from your household`}
          </QelText>
        </View>
      ) : (
        <Form<Values> initialValues={{ memberNameConfirmation: '' }} onSubmit={remove} className="flex-1">
          <DeleteHouseholdMemberConfirmationInnerForm name={name.trim()} isTryingToRemoveSelf={isTryingToRemoveSelf} />
        </Form>
      )}
    </Screen>
  );
}
