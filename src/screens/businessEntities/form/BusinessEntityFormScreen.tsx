/*
 * Wraps the business form in a screen whose title depends on whether a business was passed in.
 */
import { Screen } from '@/components/kit/layout/Screen';
import { NavBar } from '@/navigation/bars/NavBar';
import { useNavigation } from '@/navigation/useNavigation';
import type { BusinessEntityFieldsFragment } from '@common/generated/graphql';
import { BusinessEntityForm } from './BusinessEntityForm';

/**
 * The form calls onDone after a save or a removal, so both lead back to the previous screen.
 */
export function BusinessEntityFormScreen({ businessEntity }: { businessEntity?: BusinessEntityFieldsFragment }) {
  const { goBack } = useNavigation();
  return (
    <Screen>
      <NavBar title={businessEntity ? 'Edit business' : 'Add a business'} />
      <BusinessEntityForm businessEntity={businessEntity} onDone={goBack} />
    </Screen>
  );
}
