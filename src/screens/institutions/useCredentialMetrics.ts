/*
 * Fetches an institution's status record through the method it is given and keeps the part about
 * one provider.
 */
import { useEffect, useState } from 'react';
import type { Maybe } from '@common/lib/guards';
import {
  getDataProviderMetricsItemFromInstitutionMetrics,
  type DataProviderMetrics,
  type InstitutionStatusRecord,
} from './institutionsApi';

interface Options {
  institutionId: Maybe<string>;
  dataProvider: Maybe<string>;
  /**
   * Needs a stable identity, as the effect depends on it: a function made anew at each render
   * would fetch again after each.
   */
  getInstitutionStatusMethod: (id: string) => Promise<Maybe<InstitutionStatusRecord>>;
}

/** How well connections to an institution do through one provider; null while nothing is known. */
export function useCredentialMetrics({ institutionId, dataProvider, getInstitutionStatusMethod }: Options) {
  const [item, setItem] = useState<DataProviderMetrics | null>(null);

  useEffect(() => {
    if (!institutionId || !dataProvider) return;
    let isCurrent = true;
    void getInstitutionStatusMethod(institutionId).then((record) => {
      const found = getDataProviderMetricsItemFromInstitutionMetrics(record, dataProvider);
      // An answer that arrives after the inputs changed or the component unmounted is dropped.
      if (isCurrent && found) setItem(found);
    });
    return () => {
      isCurrent = false;
    };
  }, [institutionId, dataProvider, getInstitutionStatusMethod]);

  return item;
}
