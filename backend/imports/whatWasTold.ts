/**
 * The migration that fills `toldBalance` for accounts from before it was kept, so that no balance changes. A connection, or
 * holdings, have told each day. Of an account that is kept by hand, it was the first day, that of the last update, and
 * those before and after one that moved by another sum than its transactions. What an earlier release had a balance
 * follow still moves it when it goes.
 */
export const WHAT_WAS_TOLD = `
  -- The last file of balances that each account had, and what there was before. It can still be taken back.
  create temp table formerFile as
    select change.value ->> 'accountId' as accountId, fileImport.id as importId, max(createdAt) as createdAt,
      date((change.value ->> '$.before.firstDay') * 86400, 'unixepoch') as firstDay,
      change.value -> '$.before.dailyCents' as dailyCents,
      change.value ->> '$.after.firstDay' as afterFrom, change.value -> '$.after.dailyCents' as afterCents
    from fileImport, json_each(changedHistories) as change where status = 'imported' group by 1;

  insert into toldBalance (householdId, accountId, source, firstDay, dailyCents)
    select history.householdId, account.id, 'connection', coalesce(formerFile.firstDay, history.firstDay),
      case when importId is null then history.dailyCents else (
        select json_group_array(value order by key) from json_each(history.dailyCents)
        where key >= julianday(formerFile.firstDay) - julianday(history.firstDay)
      ) end
    from account join balanceHistory as history on history.accountId = account.id
      left join formerFile on formerFile.accountId = account.id
    where not isManual or trackingMethod = 'holdings';
  insert into toldBalance (householdId, accountId, source, firstDay, dailyCents)
    select householdId, account.id, 'member', firstDay, dailyCents from account join formerFile on accountId = account.id
    where isManual and trackingMethod is not 'holdings';

  update "transaction" set toldBefore = 0 where inBalanceFrom is not null;
  update "transaction" set inBalanceFrom = "transaction".date
    from account join balanceHistory on balanceHistory.accountId = account.id
    where account.id = "transaction".accountId and account.isManual
      and type in ('depository', 'credit', 'loan', 'other_asset', 'other_liability')
      and inBalanceFrom is null and parentId is null and not pending
      and ("transaction".isManual = 0 or arrivalId <> '') and arrivalId not in (select id from arrival)
      and "transaction".date > firstDay and "transaction".date <= lastDay;

  with moved as materialized (
    select accountId, inBalanceFrom as day, sum(cents) as cents, sum(cents) filter (where toldBefore = 0) as formerCents
    from "transaction" where inBalanceFrom is not null and arrivalId not in (select id from arrival)
    group by 1, 2
  ), daily as (
    select history.householdId, history.accountId, history.firstDay, place.key as place, place.value as cents,
      importId, afterFrom, afterCents,
      date(history.firstDay, '+' || place.key || ' days') as day,
      min(max(date(balanceUpdatedAt), history.firstDay), lastDay) as updatedOn
    from balanceHistory as history join account on account.id = history.accountId
      left join formerFile on formerFile.accountId = account.id, json_each(history.dailyCents) as place
    where (isManual and trackingMethod is not 'holdings') or importId is not null
  ), compared as (
    select daily.*, coalesce(formerCents, 0) as formerCents,
      daily.cents - lag(daily.cents) over byDay <> coalesce(moved.cents, 0) as isOdd
    from daily left join moved on moved.accountId = daily.accountId and moved.day = daily.day
    window byDay as (partition by daily.accountId order by place)
  ), told as (
    select compared.*, cents - sum(formerCents) over byDay as toldCents,
      importId is not null or place = 0 or day = updatedOn or isOdd or coalesce(lead(isOdd) over byDay, 0) as isTold
    from compared
    window byDay as (partition by accountId order by place)
  ), sorted as (
    -- What is no longer as the file left it has been told since.
    select told.*, coalesce(toldCents = afterCents ->> (cast(julianday(day) - 2440587.5 as integer) - afterFrom), 0) as isOfFile
    from told
  )
  insert into toldBalance (householdId, accountId, source, firstDay, dailyCents)
    select householdId, accountId, iif(ofFile, importId, 'member'), firstDay,
      json_group_array(case when isTold and isOfFile = ofFile then toldCents end order by place)
    from sorted join (select 1 as ofFile union all select 0)
    group by accountId, ofFile
    having max(isOfFile = ofFile) and (importId is not null or max(abs(cents)) > 0 or max(isOdd));

  update "transaction" set toldBefore = (select coalesce(max(number), 0) from toldBalance) where toldBefore = 0;
  drop table formerFile;
`;
