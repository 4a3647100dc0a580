CREATE TABLE migration (feature text, name text, primary key (feature, name));
CREATE TABLE flag (
      audience text not null default 'everyone',
      name text not null,
      treatment text not null,
      config text,
      primary key (audience, name)
    );
CREATE TABLE image (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      contentType text not null,
      extension text not null,
      sizeBytes integer not null,
      content blob not null
    , expiresAt text);
CREATE TABLE uploadGrant (
      signatureHash text primary key,
      householdId text not null references household (id) on delete cascade,
      folder text not null,
      expiresAt text not null
    );
CREATE TABLE household (
      id text primary key,
      householdId text not null unique check (householdId = id),
      externalId text not null unique,
      name text,
      address text,
      city text,
      state text,
      zipCode text,
      country text,
      hasCompletedOnboarding boolean not null default 0,
      isDemo boolean not null default 0,
      isBlocked boolean not null default 0,
      preferences json_text not null default '{}',
      createdAt text not null
    );
CREATE TABLE user (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      externalId text not null unique,
      email text not null unique,
      name text not null,
      displayName text,
      householdRole text not null check (householdRole in ('owner', 'member')),
      timezone text,
      birthday text,
      avatarColor text,
      isEmployee boolean not null default 0,
      hasSignedUpOnMobileApp boolean not null default 0,
      hasLoggedInOnDesktop boolean not null default 0,
      profile json_text not null default '{}',
      createdAt text not null
    );
CREATE TABLE householdInvite (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      invitedEmail text not null,
      relationshipToOwner text,
      isRevoked boolean not null default 0,
      tokenHash text not null unique,
      expiresAt text not null,
      usedAt text,
      createdAt text not null
    );
CREATE TABLE signIn (
  householdId text not null references household (id) on delete cascade,
  userId text not null references user (id) on delete cascade,
      passwordHash text,
      passwordNeedsReset boolean not null default 0,
      asksForMailedCode boolean not null default 1,
      totpSecret text,
      totpLastStep integer not null default 0,
      primary key (userId)
    );
CREATE TABLE session (
  householdId text not null references household (id) on delete cascade,
  userId text not null references user (id) on delete cascade,
      id text primary key,
      tokenHash text not null unique,
      expiresAt text not null
    );
CREATE TABLE knownDevice (
  householdId text not null references household (id) on delete cascade,
  userId text not null references user (id) on delete cascade, deviceHash text not null, primary key (userId, deviceHash));
CREATE TABLE recoveryCode (
  householdId text not null references household (id) on delete cascade,
  userId text not null references user (id) on delete cascade, codeHash text not null, primary key (userId, codeHash));
CREATE TABLE providerIdentity (
  householdId text not null references household (id) on delete cascade,
  userId text not null references user (id) on delete cascade,
      provider text not null,
      subject text not null,
      primary key (provider, subject)
    );
CREATE TABLE oneTimeLink (
  householdId text not null references household (id) on delete cascade,
  userId text not null references user (id) on delete cascade, tokenHash text primary key, purpose text not null, expiresAt text not null);
CREATE TABLE mailedCode (
      purpose text not null,
      owner text not null,
      email text not null,
      codeHash text not null,
      triesLeft integer not null,
      expiresAt text not null,
      primary key (purpose, owner)
    );
CREATE TABLE pendingProviderName (
      provider text not null,
      subject text not null,
      name text not null,
      expiresAt text not null,
      primary key (provider, subject)
    );
CREATE TABLE botCheck (secretHash text primary key, answer integer, expiresAt text not null);
CREATE TABLE attemptCount (keyHash text primary key, count integer not null, expiresAt text not null);
CREATE TABLE chosenFinancialGoal (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      userId text not null references user (id) on delete cascade,
      goalId text not null,
      otherText text,
      unique (userId, goalId)
    );
CREATE TABLE pushDevice (
      token text primary key,
      vendor text not null,
      householdId text not null references household (id) on delete cascade,
      userId text not null references user (id) on delete cascade,
      sessionId text not null references session (id) on delete cascade
    );
CREATE TABLE sentNotification (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      userId text not null references user (id) on delete cascade,
      seenAt text,
      openedAt text
    );
CREATE TABLE businessEntity (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      name text not null,
      description text,
      notes text,
      color text,
      structure text,
      logoId text references image (id) on delete set null,
      createdAt text not null,
      updatedAt text not null
    );
CREATE TABLE credential (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      institutionId text not null,
      dataProvider text not null,
      userId text references user (id) on delete set null,
      updateRequired boolean not null default 0,
      createdAt text not null
    );
CREATE TABLE account (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      name text not null,
      type text not null,
      subtype text not null,
      isAsset boolean not null,
      isManual boolean not null,
      credentialId text references credential (id) on delete set null,
      mask text,
      logoId text references image (id) on delete set null,
      ownerUserId text references user (id) on delete set null,
      businessEntityId text references businessEntity (id) on delete set null,
      "order" integer not null,
      trackingMethod text,
      includeInNetWorth boolean not null default 1,
      hideFromList boolean not null default 0,
      hideInBudget boolean not null default 0,
      hideTransactionsFromReports boolean not null default 0,
      excludeFromDebtPaydown boolean not null default 0,
      invertSyncedBalance boolean not null default 0,
      useAvailableBalance boolean not null default 0,
      heldCents integer not null default 0,
      limitCents integer,
      providerLimitCents integer,
      minimumPaymentCents integer,
      plannedPaymentCents integer,
      apr real,
      interestRate real,
      closedOn text,
      deletedAt text,
      balanceUpdatedAt text not null,
      createdAt text not null
    );
CREATE TABLE balanceHistory (
      accountId text primary key references account (id) on delete cascade,
      householdId text not null references household (id) on delete cascade,
      firstDay text not null,
      lastDay text not null,
      dailyCents json_text not null
    );
CREATE TABLE milestone (
      id text not null,
      householdId text not null references household (id) on delete cascade,
      eventData json_text not null,
      createdAt text not null,
      primary key (householdId, id)
    );
CREATE TABLE holding (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      accountId text not null references account (id) on delete cascade,
      securityId text not null,
      type text not null,
      quantity real not null,
      costBasisCents integer,
      isManual boolean not null
    );
CREATE TABLE categoryGroup (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      name text not null,
      type text not null,
      "order" integer not null,
      color text,
      budgetVariability text,
      groupLevelBudgetingEnabled boolean not null default 0,
      createdAt text not null,
      updatedAt text not null
    );
CREATE TABLE category (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      groupId text not null references categoryGroup (id),
      name text not null,
      icon text not null,
      "order" integer not null,
      systemCategory text,
      budgetVariability text,
      excludeFromBudget boolean not null default 0,
      isDisabled boolean not null default 0,
      createdAt text not null,
      updatedAt text not null
    );
CREATE TABLE merchant (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      name text not null,
      nameKey text not null,
      createdAt text not null
    );
CREATE TABLE tag (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      name text not null,
      color text not null,
      "order" integer not null
    );
CREATE TABLE transactionTag (
      transactionId text not null references "transaction" (id) on delete cascade,
      tagId text not null references tag (id) on delete cascade,
      householdId text not null references household (id) on delete cascade,
      primary key (transactionId, tagId)
    ) without rowid;
CREATE TABLE "transaction" (
      householdId text not null references household (id) on delete cascade,
      date text not null,
      id text not null unique,
      hasSplits boolean not null default 0,
      hideFromReports boolean not null default 0,
      accountId text not null references account (id) on delete cascade,
      cents integer not null,
      merchantId text not null references merchant (id),
      categoryId text not null references category (id),
      statement text,
      notes text,
      isManual boolean not null,
      pending boolean not null default 0,
      isRecurring boolean not null default 0,
      needsReview boolean not null default 0,
      reviewerId text references user (id) on delete set null,
      reviewedAt text,
      ownerUserId text references user (id) on delete set null,
      businessEntityId text references businessEntity (id) on delete set null,
      businessEntityOverriddenAt text,
      parentId text references "transaction" (id) on delete cascade,
      splitPosition integer, inBalanceFrom text,
      primary key (householdId, date, id)
    ) without rowid;
CREATE TABLE attachment (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      transactionId text not null references "transaction" (id) on delete cascade,
      publicId text not null unique references image (id) on delete cascade,
      filename text not null,
      extension text not null,
      sizeBytes integer not null
    );
CREATE TABLE transactionTotal (
      householdId text not null references household (id) on delete cascade,
      merchantId text not null,
      accountId text not null,
      hideFromReports boolean not null,
      count integer not null,
      cents integer not null,
      primary key (householdId, merchantId, accountId, hideFromReports)
    ) without rowid;
CREATE TABLE refresh (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      isForAll boolean not null,
      createdAt text not null
    );
CREATE TABLE accountRefresh (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      refreshId text not null references refresh (id) on delete cascade,
      accountId text not null references account (id) on delete cascade,
      startsAt text not null,
      endsAt text not null,
      outcome text,
      newTransactionCount integer not null default 0,
      updatedTransactionCount integer not null default 0
    );
insert into "migration" values
('flags','flags'),
('images','images'),
('images','unclaimedUploads'),
('household','households and members'),
('auth','identity'),
('onboarding','survey'),
('notifications','notifications'),
('businessEntities','businesses'),
('institutions','credentials'),
('accounts','accounts'),
('accounts','milestones'),
('investments','holdings'),
('categories','categories'),
('merchants','merchants'),
('tags','tags'),
('transactions','transactions'),
('transactions','totals'),
('transactions','manualBalances'),
('refresh','refreshes');
insert into "image" values
('c25e5bf1905770b1136a1b935f1a0c049cf364e5f61dca7fd060d108c1785a0a','179831394164300000','image/png','png',8,X'89504E470D0A1A0A',NULL);
insert into "household" values
('179831394164300000','179831394164300000','50fe3e4e-5a0f-427c-9354-50e2a6aece85','The Morgans',NULL,NULL,NULL,NULL,'US',1,0,0,'{}','2026-12-26T19:39:01.644Z');
insert into "user" values
('179831394164300001','179831394164300000','0ca9b615-b68e-40bb-9387-1ea374e0440a','alex@example.com','Alex Morgan',NULL,'owner','UTC',NULL,NULL,0,0,0,'{"dismissedOwnershipWalkthroughAt":"2026-09-26T12:00:00.000Z","finishedOwnershipSetupAt":"2026-09-26T12:00:00.000Z"}','2026-12-26T19:39:01.655Z'),
('179831394166200000','179831394164300000','5ffa9443-2fd3-4a95-9c83-cd83d345cc21','sam@example.com','Sam Morgan',NULL,'member','UTC',NULL,NULL,0,0,0,'{"dismissedOwnershipWalkthroughAt":"2026-09-26T12:00:00.000Z","finishedOwnershipSetupAt":"2026-09-26T12:00:00.000Z"}','2026-12-26T19:39:01.662Z');
insert into "signIn" values
('179831394164300000','179831394164300001','scrypt$32768$c15beb39dad35a529cccccca6632c827$aea7a9bc6ee5fdcc2207b38bc4e33976cddfc008b77420b289a1b71b29a53799',0,0,NULL,0),
('179831394164300000','179831394166200000','scrypt$32768$c15beb39dad35a529cccccca6632c827$aea7a9bc6ee5fdcc2207b38bc4e33976cddfc008b77420b289a1b71b29a53799',0,0,NULL,0);
insert into "businessEntity" values
('179831394167100000','179831394164300000','Morgan Design Studio',NULL,'Sam''s freelance illustration and design work.','#b8eae0','llc',NULL,'2026-09-26T12:00:00.000Z','2026-09-26T12:00:00.000Z');
insert into "credential" values
('179831394167200001','179831394164300000','tidewell','PLAID','179831394164300001',0,'2026-09-26T12:00:00.000Z'),
('179831394167400001','179831394164300000','fernhollow','MX','179831394164300001',0,'2026-09-26T12:00:00.000Z'),
('179831394167500001','179831394164300000','lumora','PLAID','179831394166200000',0,'2026-09-26T12:00:00.000Z'),
('179831394167700001','179831394164300000','cairnpeak','FINICITY','179831394164300001',0,'2026-09-26T12:00:00.000Z'),
('179831394167700003','179831394164300000','hearthmere','MX','179831394164300001',0,'2026-09-26T12:00:00.000Z'),
('179831394168000001','179831394164300000','evenfall','FINICITY','179831394164300001',0,'2026-09-26T12:00:00.000Z'),
('179831394168200001','179831394164300000','axlewood','MX','179831394164300001',0,'2026-09-26T12:00:00.000Z');
insert into "account" values
('179831394167200000','179831394164300000','Joint Checking','depository','checking',1,0,'179831394167200001','5014',NULL,NULL,NULL,0,NULL,1,0,0,0,0,0,0,14620,NULL,NULL,NULL,NULL,NULL,NULL,NULL,NULL,'2026-12-26T14:47:01.672Z','2026-09-26T12:00:00.000Z'),
('179831394167300000','179831394164300000','Everyday Rewards Card','credit','credit_card',0,0,'179831394167200001','6854',NULL,'179831394164300001',NULL,1,NULL,1,0,0,0,0,0,0,0,NULL,1500000,4000,NULL,21.49,NULL,NULL,NULL,'2026-12-26T15:30:01.673Z','2026-09-26T12:00:00.000Z'),
('179831394167400000','179831394164300000','Rainy Day Savings','depository','savings',1,0,'179831394167400001','0490',NULL,NULL,NULL,2,NULL,1,0,0,0,0,0,0,0,NULL,NULL,NULL,NULL,NULL,NULL,NULL,NULL,'2026-12-26T17:04:01.674Z','2026-09-26T12:00:00.000Z'),
('179831394167500000','179831394164300000','Travel Card','credit','credit_card',0,0,'179831394167500001','5889',NULL,'179831394166200000',NULL,3,NULL,1,0,0,0,0,0,0,0,NULL,900000,3500,NULL,19.99,NULL,NULL,'2026-12-26T20:00:00.092Z','2026-12-26T15:09:01.675Z','2026-09-26T12:00:00.000Z'),
('179831394167700000','179831394164300000','Joint Brokerage','brokerage','brokerage',1,0,'179831394167700001','4696',NULL,NULL,NULL,4,'holdings',1,0,0,0,0,0,0,0,NULL,NULL,NULL,NULL,NULL,NULL,NULL,NULL,'2026-12-26T17:22:01.677Z','2026-09-26T12:00:00.000Z'),
('179831394167700002','179831394164300000','Home Mortgage','loan','mortgage',0,0,'179831394167700003','8590',NULL,NULL,NULL,5,NULL,1,0,0,0,0,0,0,0,NULL,NULL,228640,NULL,NULL,4.125,NULL,NULL,'2026-12-26T18:09:01.678Z','2026-09-26T12:00:00.000Z'),
('179831394167800000','179831394164300000','48 Larkspur Lane','real_estate','primary_home',1,1,NULL,NULL,NULL,NULL,NULL,6,NULL,1,0,0,0,0,0,0,0,NULL,NULL,NULL,NULL,NULL,NULL,NULL,NULL,'2026-12-21T02:18:01.678Z','2026-09-26T12:00:00.000Z'),
('179831394168000000','179831394164300000','Alex''s 401(k)','brokerage','st_401k',1,0,'179831394168000001','1385',NULL,'179831394164300001',NULL,7,'holdings',1,0,0,0,0,0,0,0,NULL,NULL,NULL,NULL,NULL,NULL,NULL,NULL,'2026-12-26T15:13:01.680Z','2026-09-26T12:00:00.000Z'),
('179831394168000002','179831394164300000','Studio Checking','depository','checking',1,0,'179831394167400001','9383',NULL,'179831394166200000','179831394167100000',8,NULL,1,0,0,0,0,0,0,0,NULL,NULL,NULL,NULL,NULL,NULL,NULL,NULL,'2026-12-26T13:11:01.680Z','2026-09-26T12:00:00.000Z'),
('179831394168100000','179831394164300000','Wallet','depository','cash',1,1,NULL,NULL,NULL,NULL,NULL,9,NULL,1,0,0,0,0,0,0,0,NULL,NULL,NULL,NULL,NULL,NULL,NULL,NULL,'2026-12-26T20:00:00.082Z','2026-09-26T12:00:00.000Z'),
('179831394168100001','179831394164300000','Family Car','vehicle','car',1,1,NULL,NULL,NULL,NULL,NULL,10,NULL,1,0,0,0,0,0,0,0,NULL,NULL,NULL,NULL,NULL,NULL,NULL,NULL,'2026-12-17T21:44:01.681Z','2026-09-26T12:00:00.000Z'),
('179831394168200000','179831394164300000','Car Loan','loan','auto',0,0,'179831394168200001','6973',NULL,NULL,NULL,11,NULL,1,0,0,0,0,0,0,0,NULL,NULL,41218,NULL,NULL,5.4,NULL,NULL,'2026-12-26T14:49:01.682Z','2026-09-26T12:00:00.000Z'),
('179831394168300000','179831394164300000','Sam''s Roth IRA','brokerage','roth',1,0,'179831394167700001','9867',NULL,'179831394166200000',NULL,12,'holdings',1,0,0,0,0,0,0,0,NULL,NULL,NULL,NULL,NULL,NULL,NULL,NULL,'2026-12-26T15:15:01.683Z','2026-09-26T12:00:00.000Z');
insert into "balanceHistory" values
('179831394167700002','179831394164300000','2026-09-26','2026-12-26','[-32076849,-32076849,-32076849,-32076849,-32076849,-32076849,-32076849,-32009244,-32009244,-32009244,-32009244,-32009244,-32009244,-32009244,-32009244,-32009244,-32009244,-32009244,-32009244,-32009244,-32009244,-32009244,-32009244,-32009244,-32009244,-32009244,-32009244,-32009244,-32009244,-32009244,-32009244,-32009244,-32009244,-32009244,-32009244,-32009244,-32009244,-31941781,-31941781,-31941781,-31941781,-31941781,-31941781,-31941781,-31941781,-31941781,-31941781,-31941781,-31941781,-31941781,-31941781,-31941781,-31941781,-31941781,-31941781,-31941781,-31941781,-31941781,-31941781,-31941781,-31941781,-31941781,-31941781,-31941781,-31941781,-31941781,-31941781,-31874461,-31874461,-31874461,-31874461,-31874461,-31874461,-31874461,-31874461,-31874461,-31874461,-31874461,-31874461,-31874461,-31874461,-31874461,-31874461,-31874461,-31874461,-31874461,-31874461,-31874461,-31874461,-31874461,-31874461,-31874461]'),
('179831394167800000','179831394164300000','2026-09-26','2026-12-26','[50761500,50761500,50761500,50761500,50761500,50761500,50761500,50761500,50907300,50907300,50907300,50907300,50907300,50907300,50907300,50907300,50907300,50907300,50907300,50907300,50907300,50907300,50907300,50907300,50907300,50907300,50907300,50907300,50907300,50907300,50907300,50907300,50907300,50907300,50907300,50907300,50907300,50907300,51053400,51053400,51053400,51053400,51053400,51053400,51053400,51053400,51053400,51053400,51053400,51053400,51053400,51053400,51053400,51053400,51053400,51053400,51053400,51053400,51053400,51053400,51053400,51053400,51053400,51053400,51053400,51053400,51053400,51053400,51200000,51200000,51200000,51200000,51200000,51200000,51200000,51200000,51200000,51200000,51200000,51200000,51200000,51200000,51200000,51200000,51200000,51200000,51200000,51200000,51200000,51200000,51200000,51200000]'),
('179831394168100001','179831394164300000','2026-09-26','2026-12-26','[2191100,2191100,2191100,2191100,2191100,2191100,2191100,2191100,2191100,2191100,2191100,2191100,2191100,2191100,2191100,2191100,2191100,2191100,2191100,2191100,2191100,2191100,2191100,2191100,2191100,2191100,2191100,2191100,2173900,2173900,2173900,2173900,2173900,2173900,2173900,2173900,2173900,2173900,2173900,2173900,2173900,2173900,2173900,2173900,2173900,2173900,2173900,2173900,2173900,2173900,2173900,2173900,2173900,2173900,2173900,2173900,2173900,2173900,2156900,2156900,2156900,2156900,2156900,2156900,2156900,2156900,2156900,2156900,2156900,2156900,2156900,2156900,2156900,2156900,2156900,2156900,2156900,2156900,2156900,2156900,2156900,2156900,2156900,2156900,2156900,2156900,2156900,2156900,2140000,2140000,2140000,2140000]'),
('179831394168200000','179831394164300000','2026-09-26','2026-12-26','[-1165344,-1165344,-1165344,-1165344,-1165344,-1165344,-1165344,-1165344,-1152995,-1152995,-1152995,-1152995,-1152995,-1152995,-1152995,-1152995,-1152995,-1152995,-1152995,-1152995,-1152995,-1152995,-1152995,-1152995,-1152995,-1152995,-1152995,-1152995,-1152995,-1152995,-1152995,-1152995,-1152995,-1152995,-1152995,-1152995,-1152995,-1152995,-1140778,-1140778,-1140778,-1140778,-1140778,-1140778,-1140778,-1140778,-1140778,-1140778,-1140778,-1140778,-1140778,-1140778,-1140778,-1140778,-1140778,-1140778,-1140778,-1140778,-1140778,-1140778,-1140778,-1140778,-1140778,-1140778,-1140778,-1140778,-1140778,-1140778,-1128690,-1128690,-1128690,-1128690,-1128690,-1128690,-1128690,-1128690,-1128690,-1128690,-1128690,-1128690,-1128690,-1128690,-1128690,-1128690,-1128690,-1128690,-1128690,-1128690,-1128690,-1128690,-1128690,-1128690]'),
('179831394167700000','179831394164300000','2026-09-26','2026-12-26','[5090059,5108998,5096119,5136744,5166047,5190274,5138634,5145701,5157786,5157974,5139414,5159492,5158396,5134678,5093807,5116253,5120810,5143402,5172696,5189271,5193123,5154150,5159292,5150267,5149781,5129186,5170031,5113771,5102161,5055716,5090757,5088088,5083772,5066869,5069985,5026391,5035713,5038889,5063666,5062526,5047856,5027577,5062398,5051440,5072847,5052808,5062066,5063325,5083574,5126514,5151446,5125459,5105043,5128346,5124508,5119609,5129638,5169519,5206460,5207432,5187312,5183180,5199532,5184535,5196281,5223429,5207908,5216002,5195962,5208351,5231494,5242969,5231172,5246010,5277366,5275465,5261679,5272376,5253819,5251205,5245281,5255189,5272335,5270641,5275428,5299984,5285087,5251104,5223025,5227562,5223453,5238900]'),
('179831394168000000','179831394164300000','2026-09-26','2026-12-26','[9188777,9223521,9190474,9276276,9323196,9370654,9282345,9292865,9289639,9303554,9262052,9289025,9300649,9250718,9182043,9218543,9230468,9251704,9316566,9373349,9399175,9334884,9338699,9330636,9310480,9266072,9319392,9216415,9215844,9152946,9196544,9179828,9171552,9138873,9168342,9093107,9104974,9109526,9145103,9146985,9160456,9148799,9181999,9132619,9165912,9128139,9122492,9144277,9163288,9233231,9254475,9208996,9195771,9229451,9217159,9184997,9199177,9266725,9323465,9313069,9280432,9281728,9304782,9294656,9322420,9399882,9348153,9378796,9338883,9374452,9398613,9425683,9415055,9450215,9499522,9493859,9467387,9476808,9451805,9456924,9431207,9443637,9451256,9425575,9424286,9450279,9431255,9380463,9326450,9355686,9334113,9366619]'),
('179831394168300000','179831394164300000','2026-09-26','2026-12-26','[2269186,2275866,2269572,2287186,2297478,2307187,2286699,2287999,2289270,2289931,2281998,2289171,2291566,2280367,2267875,2275916,2281163,2288108,2300135,2307872,2313518,2298868,2300632,2300742,2296358,2289452,2301740,2279721,2278694,2263006,2274146,2270814,2269398,2262537,2267262,2251364,2256010,2256381,2265070,2266362,2267705,2262748,2273105,2261831,2269679,2261956,2262758,2265474,2272683,2289984,2295849,2286886,2279414,2287222,2286897,2284992,2288383,2304264,2318202,2317939,2311421,2309902,2315217,2311984,2317308,2331558,2318570,2324071,2317587,2323301,2331540,2337340,2335016,2342158,2353141,2353286,2349081,2355730,2348435,2348601,2344733,2346410,2352689,2349393,2349559,2357370,2351359,2339261,2328869,2332120,2328555,2336334]'),
('179831394167200000','179831394164300000','2026-09-26','2026-12-26','[744486,744486,744486,744486,744486,744486,744486,744486,744486,744486,744486,744486,744486,744486,744486,744486,744486,744486,744486,744486,744486,744486,744486,744486,744486,744486,744486,744486,744486,744486,744486,744486,744486,744486,744486,744486,744486,744486,744486,744486,744486,744486,744486,744486,744486,744486,737685,737685,737685,737685,1045074,946800,929950,929950,929950,583532,583532,576905,576905,576905,576905,836905,824991,824991,824991,807435,1125897,911897,841897,841897,673897,635397,635397,617460,617460,611460,603918,603918,603918,603918,922380,842380,825530,822016,822016,581237,581237,581237,581237,581237,581237,841237]'),
('179831394167300000','179831394164300000','2026-09-26','2026-12-26','[-228768,-228768,-228768,-228768,-228768,-228768,-228768,-228768,-228768,-228768,-228768,-228768,-228768,-228768,-228768,-228768,-228768,-228768,-228768,-228768,-228768,-228768,-228768,-228768,-228768,-228768,-228768,-228768,-228768,-228768,-228768,-228768,-228768,-228768,-228768,-228768,-228768,-228768,-228768,-228768,-228768,-228768,-228768,-228768,-228768,-228768,-235555,-249657,-249657,-250359,-250359,-250359,-250359,-254934,-265576,-74601,-75778,-75778,-84467,-89467,-89467,-90275,-90275,-91615,-91615,-96995,-96995,-96995,-96995,-104000,-120425,-123885,-125484,-125484,-127580,-133493,-135920,-181540,-181540,-182431,-188883,-188883,-193422,-193422,-207184,-107526,-119526,-154247,-178927,-185777,-185777,-186452]'),
('179831394167400000','179831394164300000','2026-09-26','2026-12-26','[3048526,3048526,3048526,3048526,3048526,3048526,3048526,3048526,3048526,3048526,3048526,3048526,3048526,3048526,3048526,3048526,3048526,3048526,3048526,3048526,3048526,3048526,3048526,3048526,3048526,3048526,3048526,3048526,3048526,3048526,3048526,3048526,3048526,3048526,3048526,3048526,3048526,3048526,3048526,3048526,3048526,3048526,3048526,3048526,3048526,3048526,3048526,3048526,3048526,3048526,3048526,3048526,3048526,3048526,3048526,3048526,3048526,3048526,3048526,3048526,3048526,3048526,3048526,3056018,3056018,3056018,3056018,3056018,3126018,3126018,3126018,3126018,3126018,3126018,3126018,3126018,3126018,3126018,3126018,3126018,3126018,3126018,3126018,3126018,3126018,3126018,3126018,3126018,3126018,3126018,3126018,3126018]'),
('179831394167500000','179831394164300000','2026-09-26','2026-12-26','[-164044,-164044,-164044,-164044,-164044,-164044,-164044,-164044,-164044,-164044,-164044,-164044,-164044,-164044,-164044,-164044,-164044,-164044,-164044,-164044,-164044,-164044,-164044,-164044,-164044,-164044,-164044,-164044,-164044,-164044,-164044,-164044,-164044,-164044,-164044,-164044,-164044,-164044,-164044,-164044,-164044,-164044,-164044,-164044,-164044,-164044,-164044,-166191,-166191,-169301,-174918,-188223,-188223,-188223,-188223,-37787,-56836,-57634,-71049,-77168,-94354,-102746,-114077,-120278,-120278,-127847,-132437,-141582,-141582,-147982,-149111,-149111,-149793,-149793,-149793,-151542,-154855,-162807,-162807,-163408,-164269,-164269,-164269,-207203,-207203,-64114,-68439,-68439,-70208,-74209,-74209,-74209]'),
('179831394168000002','179831394164300000','2026-09-26','2026-12-26','[727511,727511,727511,727511,727511,727511,727511,727511,727511,727511,727511,727511,727511,727511,727511,727511,727511,727511,727511,727511,727511,727511,727511,727511,727511,727511,727511,727511,727511,727511,727511,727511,727511,727511,727511,727511,727511,727511,727511,727511,727511,727511,727511,727511,727511,727511,727511,727511,727511,725902,725902,725902,725902,725902,725902,725902,725902,931690,931690,931690,931690,671690,671690,671690,671690,671690,671690,670051,670051,670051,664052,664052,662607,662607,856996,856996,856996,856996,856996,856996,856996,856996,856996,856996,856996,856996,854521,953044,953044,953044,953044,693044]'),
('179831394168100000','179831394164300000','2026-09-26','2026-12-26','[23595,23595,23595,23595,23595,23595,23595,23595,23595,23595,23595,23595,23595,23595,23595,23595,23595,23595,23595,23595,23595,23595,23595,23595,23595,23595,23595,23595,23595,23595,23595,23595,23595,23595,23595,23595,23595,23595,23595,23595,23595,23595,23595,23595,23595,23595,23595,23595,20561,20561,20561,20561,20561,18830,18830,18830,18830,18830,18830,17581,17581,17581,17581,17581,17581,17581,17581,17581,17581,17581,16374,16374,16374,16374,16374,22374,22374,22374,22374,22374,18500,18500,18500,18500,18500,18500,18500,18500,18500,17266,17266,17266]');
insert into "milestone" values
('sample','179831394164300000','{"type":"dollar","threshold":400000,"avg_monthly_growth":4290,"growth_since_last_year":null}','2026-12-26T19:39:01.721Z');
insert into "holding" values
('179831394168500000','179831394164300000','179831394167700000','security-vti','etf',62.5,1843750,0),
('179831394168500001','179831394164300000','179831394167700000','security-qqq','etf',14.0,742210,0),
('179831394168500002','179831394164300000','179831394167700000','security-orvx','equity',35.0,638820,0),
('179831394168500003','179831394164300000','179831394167700000','security-lmql','equity',9.0,343431,0),
('179831394168500004','179831394164300000','179831394167700000','security-brmw','equity',40.0,243080,0),
('179831394168500005','179831394164300000','179831394167700000','security-zphr','equity',55.0,208505,0),
('179831394168500006','179831394164300000','179831394167700000','security-glmr','cryptocurrency',0.842,224171,0),
('179831394168500007','179831394164300000','179831394167700000','security-tn35','fixed_income',50.0,483850,0),
('179831394168500008','179831394164300000','179831394167700000','security-usd','cash',1840.25,184025,0),
('179831394169100000','179831394164300000','179831394168000000','security-evtrx','mutual_fund',1184.32,6321900,0),
('179831394169100001','179831394164300000','179831394168000000','security-evgrx','mutual_fund',142.75,1581956,0),
('179831394169100002','179831394164300000','179831394168000000','security-evbdx','mutual_fund',910.4,995067,0),
('179831394169200000','179831394164300000','179831394168300000','security-vti','etf',41.2,1202175,0),
('179831394169200001','179831394164300000','179831394168300000','security-cpwx','etf',88.0,622776,0),
('179831394169200002','179831394164300000','179831394168300000','security-agg','etf',36.0,356148,0),
('179831394169200003','179831394164300000','179831394168300000','security-usd','cash',212.6,21260,0);
insert into "categoryGroup" values
('179831394165500000','179831394164300000','Income','income',0,NULL,NULL,0,'2026-12-26T19:39:01.655Z','2026-12-26T19:39:01.655Z'),
('179831394165500001','179831394164300000','Housing','expense',1,NULL,NULL,0,'2026-12-26T19:39:01.655Z','2026-12-26T19:39:01.655Z'),
('179831394165500002','179831394164300000','Bills & Utilities','expense',2,NULL,NULL,0,'2026-12-26T19:39:01.655Z','2026-12-26T19:39:01.655Z'),
('179831394165500003','179831394164300000','Food & Dining','expense',3,NULL,NULL,0,'2026-12-26T19:39:01.655Z','2026-12-26T19:39:01.655Z'),
('179831394165500004','179831394164300000','Transportation','expense',4,NULL,NULL,0,'2026-12-26T19:39:01.655Z','2026-12-26T19:39:01.655Z'),
('179831394165500005','179831394164300000','Shopping','expense',5,NULL,NULL,0,'2026-12-26T19:39:01.655Z','2026-12-26T19:39:01.655Z'),
('179831394165500006','179831394164300000','Lifestyle','expense',6,NULL,NULL,0,'2026-12-26T19:39:01.655Z','2026-12-26T19:39:01.655Z'),
('179831394165500007','179831394164300000','Health','expense',7,NULL,NULL,0,'2026-12-26T19:39:01.655Z','2026-12-26T19:39:01.655Z'),
('179831394165500008','179831394164300000','Family & Education','expense',8,NULL,NULL,0,'2026-12-26T19:39:01.655Z','2026-12-26T19:39:01.655Z'),
('179831394165500009','179831394164300000','Giving','expense',9,NULL,NULL,0,'2026-12-26T19:39:01.655Z','2026-12-26T19:39:01.655Z'),
('179831394165500010','179831394164300000','Financial','expense',10,NULL,NULL,0,'2026-12-26T19:39:01.655Z','2026-12-26T19:39:01.655Z'),
('179831394165500011','179831394164300000','Business','expense',11,NULL,NULL,0,'2026-12-26T19:39:01.655Z','2026-12-26T19:39:01.655Z'),
('179831394165500012','179831394164300000','Other','expense',12,NULL,NULL,0,'2026-12-26T19:39:01.655Z','2026-12-26T19:39:01.655Z'),
('179831394165500013','179831394164300000','Transfers','transfer',13,NULL,NULL,0,'2026-12-26T19:39:01.655Z','2026-12-26T19:39:01.655Z');
insert into "category" values
('179831394165900000','179831394164300000','179831394165500000','Paychecks','💵',0,'paychecks',NULL,0,0,'2026-12-26T19:39:01.655Z','2026-12-26T19:39:01.655Z'),
('179831394165900001','179831394164300000','179831394165500000','Interest','💸',1,'interest',NULL,0,0,'2026-12-26T19:39:01.655Z','2026-12-26T19:39:01.655Z'),
('179831394165900002','179831394164300000','179831394165500000','Business Income','💼',2,'business_income',NULL,0,0,'2026-12-26T19:39:01.655Z','2026-12-26T19:39:01.655Z'),
('179831394165900003','179831394164300000','179831394165500000','Other Income','💰',3,'other_income',NULL,0,0,'2026-12-26T19:39:01.655Z','2026-12-26T19:39:01.655Z'),
('179831394165900004','179831394164300000','179831394165500001','Mortgage','🏠',0,'mortgage','fixed',0,0,'2026-12-26T19:39:01.655Z','2026-12-26T19:39:01.655Z'),
('179831394165900005','179831394164300000','179831394165500001','Rent','🔑',1,'rent','fixed',0,0,'2026-12-26T19:39:01.655Z','2026-12-26T19:39:01.655Z'),
('179831394165900006','179831394164300000','179831394165500001','Home Improvement','🔨',2,'home_improvement','non_monthly',0,0,'2026-12-26T19:39:01.655Z','2026-12-26T19:39:01.655Z'),
('179831394165900007','179831394164300000','179831394165500002','Gas & Electric','⚡',0,'gas_and_electric','fixed',0,0,'2026-12-26T19:39:01.655Z','2026-12-26T19:39:01.655Z'),
('179831394165900008','179831394164300000','179831394165500002','Water','💧',1,'water','fixed',0,0,'2026-12-26T19:39:01.655Z','2026-12-26T19:39:01.655Z'),
('179831394165900009','179831394164300000','179831394165500002','Internet','🌐',2,'internet','fixed',0,0,'2026-12-26T19:39:01.655Z','2026-12-26T19:39:01.655Z'),
('179831394165900010','179831394164300000','179831394165500002','Phone','📱',3,'phone','fixed',0,0,'2026-12-26T19:39:01.655Z','2026-12-26T19:39:01.655Z'),
('179831394165900011','179831394164300000','179831394165500002','Subscriptions','📺',4,'subscriptions','fixed',0,0,'2026-12-26T19:39:01.655Z','2026-12-26T19:39:01.655Z'),
('179831394165900012','179831394164300000','179831394165500003','Groceries','🍏',0,'groceries','flexible',0,0,'2026-12-26T19:39:01.655Z','2026-12-26T19:39:01.655Z'),
('179831394165900013','179831394164300000','179831394165500003','Restaurants','🍜',1,'restaurants','flexible',0,0,'2026-12-26T19:39:01.655Z','2026-12-26T19:39:01.655Z'),
('179831394165900014','179831394164300000','179831394165500003','Coffee Shops','☕',2,'coffee_shops','flexible',0,0,'2026-12-26T19:39:01.655Z','2026-12-26T19:39:01.655Z'),
('179831394165900015','179831394164300000','179831394165500004','Auto Payment','🚗',0,'auto_payment','fixed',0,0,'2026-12-26T19:39:01.655Z','2026-12-26T19:39:01.655Z'),
('179831394165900016','179831394164300000','179831394165500004','Fuel','⛽',1,'fuel','flexible',0,0,'2026-12-26T19:39:01.655Z','2026-12-26T19:39:01.655Z'),
('179831394165900017','179831394164300000','179831394165500004','Auto Maintenance','🔧',2,'auto_maintenance','non_monthly',0,0,'2026-12-26T19:39:01.655Z','2026-12-26T19:39:01.655Z'),
('179831394165900018','179831394164300000','179831394165500004','Public Transit','🚃',3,'public_transit','flexible',0,0,'2026-12-26T19:39:01.655Z','2026-12-26T19:39:01.655Z'),
('179831394165900019','179831394164300000','179831394165500004','Taxis & Rides','🚕',4,'taxi','flexible',0,0,'2026-12-26T19:39:01.655Z','2026-12-26T19:39:01.655Z'),
('179831394165900020','179831394164300000','179831394165500004','Parking & Tolls','🚧',5,'parking','flexible',0,0,'2026-12-26T19:39:01.655Z','2026-12-26T19:39:01.655Z'),
('179831394165900021','179831394164300000','179831394165500005','Shopping','🛍️',0,'shopping','flexible',0,0,'2026-12-26T19:39:01.655Z','2026-12-26T19:39:01.655Z'),
('179831394165900022','179831394164300000','179831394165500005','Clothing','👕',1,'clothing','flexible',0,0,'2026-12-26T19:39:01.655Z','2026-12-26T19:39:01.655Z'),
('179831394165900023','179831394164300000','179831394165500005','Household Supplies','🧺',2,'household_supplies','flexible',0,0,'2026-12-26T19:39:01.655Z','2026-12-26T19:39:01.655Z'),
('179831394165900024','179831394164300000','179831394165500005','Electronics','🎧',3,'electronics','non_monthly',0,0,'2026-12-26T19:39:01.655Z','2026-12-26T19:39:01.655Z'),
('179831394165900025','179831394164300000','179831394165500006','Travel','🏝️',0,'travel','non_monthly',0,0,'2026-12-26T19:39:01.655Z','2026-12-26T19:39:01.655Z'),
('179831394165900026','179831394164300000','179831394165500006','Entertainment','🎬',1,'entertainment','flexible',0,0,'2026-12-26T19:39:01.655Z','2026-12-26T19:39:01.655Z'),
('179831394165900027','179831394164300000','179831394165500006','Personal Care','💇',2,'personal_care','flexible',0,0,'2026-12-26T19:39:01.655Z','2026-12-26T19:39:01.655Z'),
('179831394165900028','179831394164300000','179831394165500006','Pets','🐶',3,'pets','flexible',0,0,'2026-12-26T19:39:01.655Z','2026-12-26T19:39:01.655Z'),
('179831394165900029','179831394164300000','179831394165500007','Medical','💊',0,'medical','flexible',0,0,'2026-12-26T19:39:01.655Z','2026-12-26T19:39:01.655Z'),
('179831394165900030','179831394164300000','179831394165500007','Dentist','🦷',1,'dentist','non_monthly',0,0,'2026-12-26T19:39:01.655Z','2026-12-26T19:39:01.655Z'),
('179831394165900031','179831394164300000','179831394165500007','Fitness','💪',2,'fitness','fixed',0,0,'2026-12-26T19:39:01.655Z','2026-12-26T19:39:01.655Z'),
('179831394165900032','179831394164300000','179831394165500008','Child Care','🧸',0,'child_care','fixed',0,0,'2026-12-26T19:39:01.655Z','2026-12-26T19:39:01.655Z'),
('179831394165900033','179831394164300000','179831394165500008','Child Activities','⚽',1,'child_activities','flexible',0,0,'2026-12-26T19:39:01.655Z','2026-12-26T19:39:01.655Z'),
('179831394165900034','179831394164300000','179831394165500008','Education','🎓',2,'education','non_monthly',0,0,'2026-12-26T19:39:01.655Z','2026-12-26T19:39:01.655Z'),
('179831394165900035','179831394164300000','179831394165500009','Gifts','🎁',0,'gifts','non_monthly',0,0,'2026-12-26T19:39:01.655Z','2026-12-26T19:39:01.655Z'),
('179831394165900036','179831394164300000','179831394165500009','Charity','💛',1,'charity','flexible',0,0,'2026-12-26T19:39:01.655Z','2026-12-26T19:39:01.655Z'),
('179831394165900037','179831394164300000','179831394165500010','Insurance','☂️',0,'insurance','fixed',0,0,'2026-12-26T19:39:01.655Z','2026-12-26T19:39:01.655Z'),
('179831394165900038','179831394164300000','179831394165500010','Loan Repayment','🧾',1,'loan_repayment','fixed',0,0,'2026-12-26T19:39:01.655Z','2026-12-26T19:39:01.655Z'),
('179831394165900039','179831394164300000','179831394165500010','Fees','🏦',2,'fees','flexible',0,0,'2026-12-26T19:39:01.655Z','2026-12-26T19:39:01.655Z'),
('179831394165900040','179831394164300000','179831394165500010','Taxes','🏛️',3,'taxes','non_monthly',0,0,'2026-12-26T19:39:01.655Z','2026-12-26T19:39:01.655Z'),
('179831394165900041','179831394164300000','179831394165500010','Cash & ATM','🏧',4,'cash_and_atm','flexible',0,0,'2026-12-26T19:39:01.655Z','2026-12-26T19:39:01.655Z'),
('179831394165900042','179831394164300000','179831394165500011','Software & Services','💻',0,'business_software','fixed',0,0,'2026-12-26T19:39:01.655Z','2026-12-26T19:39:01.655Z'),
('179831394165900043','179831394164300000','179831394165500011','Office Supplies','📎',1,'office_supplies','flexible',0,0,'2026-12-26T19:39:01.655Z','2026-12-26T19:39:01.655Z'),
('179831394165900044','179831394164300000','179831394165500011','Advertising','📣',2,'advertising','flexible',0,0,'2026-12-26T19:39:01.655Z','2026-12-26T19:39:01.655Z'),
('179831394165900045','179831394164300000','179831394165500012','Miscellaneous','🧩',0,'miscellaneous','flexible',0,0,'2026-12-26T19:39:01.655Z','2026-12-26T19:39:01.655Z'),
('179831394165900046','179831394164300000','179831394165500012','Uncategorized','❓',1,'uncategorized','flexible',0,0,'2026-12-26T19:39:01.655Z','2026-12-26T19:39:01.655Z'),
('179831394165900047','179831394164300000','179831394165500013','Transfer','🔁',0,'transfer',NULL,0,0,'2026-12-26T19:39:01.655Z','2026-12-26T19:39:01.655Z'),
('179831394165900048','179831394164300000','179831394165500013','Credit Card Payment','💳',1,'credit_card_payment',NULL,0,0,'2026-12-26T19:39:01.655Z','2026-12-26T19:39:01.655Z'),
('179831394165900049','179831394164300000','179831394165500013','Balance Adjustments','⚖️',2,'balance_adjustments',NULL,0,0,'2026-12-26T19:39:01.655Z','2026-12-26T19:39:01.655Z');
insert into "merchant" values
('179831394170000000','179831394164300000','City Water Works','city water works','2026-12-26T19:39:01.700Z'),
('179831394170100000','179831394164300000','Hollis Hardware','hollis hardware','2026-12-26T19:39:01.701Z'),
('179831394170100002','179831394164300000','Bellwood Pharmacy','bellwood pharmacy','2026-12-26T19:39:01.701Z'),
('179831394170100004','179831394164300000','Skylark Fiber','skylark fiber','2026-12-26T19:39:01.701Z'),
('179831394170100006','179831394164300000','Lakeside Family Clinic','lakeside family clinic','2026-12-26T19:39:01.701Z'),
('179831394170200000','179831394164300000','Bulk Barrel','bulk barrel','2026-12-26T19:39:01.702Z'),
('179831394170200002','179831394164300000','Saturday Farmers Market','saturday farmers market','2026-12-26T19:39:01.702Z'),
('179831394170200004','179831394164300000','Inkwell Art Supply','inkwell art supply','2026-12-26T19:39:01.702Z'),
('179831394170200006','179831394164300000','Little Wren Coffee','little wren coffee','2026-12-26T19:39:01.702Z'),
('179831394170200008','179831394164300000','Parcel & Post','parcel & post','2026-12-26T19:39:01.702Z'),
('179831394170200010','179831394164300000','Café Solana','café solana','2026-12-26T19:39:01.702Z'),
('179831394170300000','179831394164300000','Brightwater Labs Payroll','brightwater labs payroll','2026-12-26T19:39:01.703Z'),
('179831394170300004','179831394164300000','Transfer to Brokerage','transfer to brokerage','2026-12-26T19:39:01.703Z'),
('179831394170300007','179831394164300000','Harvest & Pine','harvest & pine','2026-12-26T19:39:01.703Z'),
('179831394170300010','179831394164300000','Evergreen Mutual','evergreen mutual','2026-12-26T19:39:01.703Z'),
('179831394170300014','179831394164300000','Beacon Mobile','beacon mobile','2026-12-26T19:39:01.703Z'),
('179831394170300017','179831394164300000','Greenleaf Market','greenleaf market','2026-12-26T19:39:01.703Z'),
('179831394170300019','179831394164300000','Card Payment','card payment','2026-12-26T19:39:01.703Z'),
('179831394170300024','179831394164300000','Tunewell','tunewell','2026-12-26T19:39:01.703Z'),
('179831394170300029','179831394164300000','Tandem Creative','tandem creative','2026-12-26T19:39:01.703Z'),
('179831394170300034','179831394164300000','Summit Fuel','summit fuel','2026-12-26T19:39:01.703Z'),
('179831394170400000','179831394164300000','Wag & Whisker','wag & whisker','2026-12-26T19:39:01.704Z'),
('179831394170400003','179831394164300000','Neighbors Food Bank','neighbors food bank','2026-12-26T19:39:01.704Z'),
('179831394170400006','179831394164300000','Third Rail Roasters','third rail roasters','2026-12-26T19:39:01.704Z'),
('179831394170400012','179831394164300000','Owner''s Draw','owner''s draw','2026-12-26T19:39:01.704Z'),
('179831394170400016','179831394164300000','Poppy Flowers','poppy flowers','2026-12-26T19:39:01.704Z'),
('179831394170400018','179831394164300000','Saffron House','saffron house','2026-12-26T19:39:01.704Z'),
('179831394170400020','179831394164300000','Nori Asian Grocer','nori asian grocer','2026-12-26T19:39:01.704Z'),
('179831394170400023','179831394164300000','Savings Interest','savings interest','2026-12-26T19:39:01.704Z'),
('179831394170400026','179831394164300000','Taquería Paloma','taquería paloma','2026-12-26T19:39:01.704Z'),
('179831394170500000','179831394164300000','Metro Valley Transit','metro valley transit','2026-12-26T19:39:01.705Z'),
('179831394170500007','179831394164300000','Marlow Department Store','marlow department store','2026-12-26T19:39:01.705Z'),
('179831394170500010','179831394164300000','Hearthmere Home Loans','hearthmere home loans','2026-12-26T19:39:01.705Z'),
('179831394170500015','179831394164300000','Orpheum Cinema','orpheum cinema','2026-12-26T19:39:01.705Z'),
('179831394170500017','179831394164300000','Transfer to Savings','transfer to savings','2026-12-26T19:39:01.705Z'),
('179831394170500020','179831394164300000','Ironwood Gym','ironwood gym','2026-12-26T19:39:01.705Z'),
('179831394170500023','179831394164300000','Fringe Hair Studio','fringe hair studio','2026-12-26T19:39:01.705Z'),
('179831394170500025','179831394164300000','Little Acorns Preschool','little acorns preschool','2026-12-26T19:39:01.705Z'),
('179831394170500027','179831394164300000','Easel Design Suite','easel design suite','2026-12-26T19:39:01.705Z'),
('179831394170500032','179831394164300000','Axlewood Auto Finance','axlewood auto finance','2026-12-26T19:39:01.705Z'),
('179831394170600002','179831394164300000','Reelhouse','reelhouse','2026-12-26T19:39:01.706Z'),
('179831394170600006','179831394164300000','Valley Power & Gas','valley power & gas','2026-12-26T19:39:01.706Z'),
('179831394170600008','179831394164300000','Kestrel Publishing','kestrel publishing','2026-12-26T19:39:01.706Z'),
('179831394170600011','179831394164300000','Downtown Parking','downtown parking','2026-12-26T19:39:01.706Z'),
('179831394170600015','179831394164300000','Cash Withdrawal','cash withdrawal','2026-12-26T19:39:01.706Z'),
('179831394170600018','179831394164300000','Foxglove Books','foxglove books','2026-12-26T19:39:01.706Z'),
('179831394170600031','179831394164300000','Ember Pizza','ember pizza','2026-12-26T19:39:01.706Z'),
('179831394170700001','179831394164300000','Lucky Pin Lanes','lucky pin lanes','2026-12-26T19:39:01.707Z'),
('179831394170700017','179831394164300000','Gus''s Garage','gus''s garage','2026-12-26T19:39:01.707Z'),
('179831394170700021','179831394164300000','Roadrunner Gas','roadrunner gas','2026-12-26T19:39:01.707Z'),
('179831394170700023','179831394164300000','Thread & Timber','thread & timber','2026-12-26T19:39:01.707Z'),
('179831394170700032','179831394164300000','Riverside Playhouse','riverside playhouse','2026-12-26T19:39:01.707Z'),
('179831394170700037','179831394164300000','The Copper Kettle','the copper kettle','2026-12-26T19:39:01.707Z'),
('179831394170700045','179831394164300000','Lotus & Lime','lotus & lime','2026-12-26T19:39:01.707Z'),
('179831394170700049','179831394164300000','Harbor Street Kiosk','harbor street kiosk','2026-12-26T19:39:01.707Z'),
('179831394181200000','179831394164300000','Corner Café','corner café','2026-12-26T20:00:00.078Z');
insert into "tag" values
('179831394166100000','179831394164300000','Tax','#0090ff',0),
('179831394166100001','179831394164300000','Reimburse','#30a46c',1),
('179831394166100002','179831394164300000','Vacation','#e07a35',2),
('179831394166100003','179831394164300000','Subscription','#8e4ec6',3);
insert into "transactionTag" values
('179831394170400004','179831394166100000','179831394164300000'),
('179831394170700048','179831394166100000','179831394164300000'),
('179831394170700038','179831394166100001','179831394164300000'),
('179831394170300025','179831394166100003','179831394164300000'),
('179831394170500028','179831394166100003','179831394164300000'),
('179831394170600003','179831394166100003','179831394164300000'),
('179831394170700031','179831394166100003','179831394164300000');
insert into "transaction" values
('179831394164300000','2026-11-11','179831394170000001',0,0,'179831394167200000',-6801,'179831394170000000','179831394165900008','ACH CITY WATER WORKS 540159',NULL,0,0,1,0,NULL,NULL,NULL,NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-11-11','179831394170100001',0,0,'179831394167300000',-4275,'179831394170100000','179831394165900006','HOLLIS HARDWARE #185 CEDAR FALLS OR',NULL,0,0,0,0,NULL,NULL,'179831394164300001',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-11-11','179831394170100003',0,0,'179831394167300000',-2512,'179831394170100002','179831394165900029','BELLWOOD PHARMACY #449 CEDAR FALLS OR',NULL,0,0,0,0,NULL,NULL,'179831394164300001',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-11-12','179831394170100005',0,0,'179831394167300000',-7000,'179831394170100004','179831394165900009','SKYLARK FIBER 137930',NULL,0,0,1,0,NULL,NULL,'179831394164300001',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-11-12','179831394170100007',0,0,'179831394167300000',-7102,'179831394170100006','179831394165900029','LAKESIDE FAMILY CLINIC #937 FAIRVIEW OR',NULL,0,0,0,0,NULL,NULL,'179831394164300001',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-11-12','179831394170200001',0,0,'179831394167500000',-2147,'179831394170200000','179831394165900023','BULK BARREL #954 FAIRVIEW OR',NULL,0,0,0,0,NULL,NULL,'179831394166200000',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-11-13','179831394170200003',0,0,'179831394168100000',-3034,'179831394170200002','179831394165900012',NULL,NULL,1,0,0,0,NULL,NULL,NULL,NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-11-14','179831394170200005',0,0,'179831394168000002',-1609,'179831394170200004','179831394165900043','POS DEBIT INKWELL ART SUPPLY #354 FAIRVIEW OR',NULL,0,0,0,0,NULL,NULL,'179831394166200000','179831394167100000',NULL,NULL,NULL,NULL),
('179831394164300000','2026-11-14','179831394170200007',0,0,'179831394167500000',-720,'179831394170200006','179831394165900014','LITTLE WREN COFFEE #513 MAPLETON OR',NULL,0,0,0,0,NULL,NULL,'179831394166200000',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-11-14','179831394170200009',0,0,'179831394167500000',-1412,'179831394170200008','179831394165900023','PARCEL & POST #395 CEDAR FALLS OR',NULL,0,0,0,0,NULL,NULL,'179831394166200000',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-11-14','179831394170200011',0,0,'179831394167500000',-978,'179831394170200010','179831394165900014','CAFE SOLANA #680 MAPLETON OR',NULL,0,0,0,0,NULL,NULL,'179831394166200000',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-11-14','179831394170200012',0,0,'179831394167300000',-702,'179831394170200006','179831394165900014','LITTLE WREN COFFEE #880 MAPLETON OR',NULL,0,0,0,0,NULL,NULL,'179831394164300001',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-11-15','179831394170300001',0,0,'179831394167200000',318462,'179831394170300000','179831394165900000','ACH BRIGHTWATER LABS PAYROLL 544058',NULL,0,0,1,0,NULL,NULL,NULL,NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-11-15','179831394170300002',0,0,'179831394167200000',-11073,'179831394170200000','179831394165900012','POS DEBIT BULK BARREL #357 CEDAR FALLS OR',NULL,0,0,0,0,NULL,NULL,NULL,NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-11-15','179831394170300003',0,0,'179831394167500000',-5617,'179831394170200000','179831394165900023','BULK BARREL #974 CEDAR FALLS OR',NULL,0,0,0,0,NULL,NULL,'179831394166200000',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-11-16','179831394170300005',0,0,'179831394167200000',-80000,'179831394170300004','179831394165900047','ACH TRANSFER TO BROKERAGE 713261',NULL,0,0,1,0,NULL,NULL,NULL,NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-11-16','179831394170300006',0,0,'179831394167700000',80000,'179831394170300004','179831394165900047','ACH TRANSFER TO BROKERAGE 225592',NULL,0,0,1,0,NULL,NULL,NULL,NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-11-16','179831394170300008',0,0,'179831394167200000',-18274,'179831394170300007','179831394165900012','POS DEBIT HARVEST & PINE #580 CEDAR FALLS OR',NULL,0,0,0,0,NULL,NULL,NULL,NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-11-16','179831394170300009',0,0,'179831394167500000',-13305,'179831394170300007','179831394165900012','HARVEST & PINE #472 CEDAR FALLS OR',NULL,0,0,0,0,NULL,NULL,'179831394166200000',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-11-17','179831394170300011',0,0,'179831394167200000',-16850,'179831394170300010','179831394165900037','ACH EVERGREEN MUTUAL 284001',NULL,0,0,1,0,NULL,NULL,NULL,NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-11-18','179831394170300012',0,0,'179831394167300000',-4575,'179831394170300007','179831394165900012','HARVEST & PINE #314 FAIRVIEW OR',NULL,0,0,0,0,NULL,NULL,'179831394164300001',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-11-18','179831394170300013',0,0,'179831394168100000',-1731,'179831394170200002','179831394165900012',NULL,NULL,1,0,0,0,NULL,NULL,NULL,NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-11-19','179831394170300015',0,0,'179831394167300000',-9640,'179831394170300014','179831394165900010','BEACON MOBILE 747324',NULL,0,0,1,0,NULL,NULL,'179831394164300001',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-11-19','179831394170300016',0,0,'179831394167300000',-1002,'179831394170100006','179831394165900029','LAKESIDE FAMILY CLINIC #982 FAIRVIEW OR',NULL,0,0,0,0,NULL,NULL,'179831394164300001',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-11-20','179831394170300018',0,0,'179831394167500000',-5007,'179831394170300017','179831394165900012','GREENLEAF MARKET #467 CEDAR FALLS OR',NULL,0,0,0,0,NULL,NULL,'179831394166200000',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-11-20','179831394170300020',0,0,'179831394167200000',-190975,'179831394170300019','179831394165900048','ACH CARD PAYMENT 609585',NULL,0,0,0,0,NULL,NULL,NULL,NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-11-20','179831394170300021',0,0,'179831394167300000',190975,'179831394170300019','179831394165900048','CARD PAYMENT 748105',NULL,0,0,0,0,NULL,NULL,'179831394164300001',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-11-20','179831394170300022',0,0,'179831394167200000',-155443,'179831394170300019','179831394165900048','ACH CARD PAYMENT 383170',NULL,0,0,0,0,NULL,NULL,NULL,NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-11-20','179831394170300023',0,0,'179831394167500000',155443,'179831394170300019','179831394165900048','CARD PAYMENT 830396',NULL,0,0,0,0,NULL,NULL,'179831394166200000',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-11-21','179831394170300025',0,0,'179831394167500000',-1699,'179831394170300024','179831394165900011','TUNEWELL 928935',NULL,0,0,1,0,NULL,NULL,'179831394166200000',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-11-21','179831394170300026',0,0,'179831394167300000',-772,'179831394170200010','179831394165900014','CAFE SOLANA #387 MAPLETON OR',NULL,0,0,0,0,NULL,NULL,'179831394164300001',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-11-21','179831394170300027',0,0,'179831394167500000',-17350,'179831394170100000','179831394165900006','HOLLIS HARDWARE #390 CEDAR FALLS OR',NULL,0,0,0,0,NULL,NULL,'179831394166200000',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-11-21','179831394170300028',0,0,'179831394167300000',-405,'179831394170200010','179831394165900014','CAFE SOLANA #523 FAIRVIEW OR',NULL,0,0,0,0,NULL,NULL,'179831394164300001',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-11-22','179831394170300030',0,0,'179831394168000002',205788,'179831394170300029','179831394165900002','ACH TANDEM CREATIVE 698190',NULL,0,0,1,0,NULL,NULL,'179831394166200000','179831394167100000',NULL,NULL,NULL,NULL),
('179831394164300000','2026-11-22','179831394170300031',0,0,'179831394167200000',-6627,'179831394170300007','179831394165900012','POS DEBIT HARVEST & PINE #500 FAIRVIEW OR',NULL,0,0,0,0,NULL,NULL,NULL,NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-11-22','179831394170300032',0,0,'179831394167500000',-798,'179831394170200006','179831394165900014','LITTLE WREN COFFEE #456 CEDAR FALLS OR',NULL,0,0,0,0,NULL,NULL,'179831394166200000',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-11-23','179831394170300033',0,0,'179831394167300000',-3235,'179831394170200000','179831394165900023','BULK BARREL #262 FAIRVIEW OR',NULL,0,0,0,0,NULL,NULL,'179831394164300001',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-11-23','179831394170300035',0,0,'179831394167300000',-5454,'179831394170300034','179831394165900016','SUMMIT FUEL #888 CEDAR FALLS OR',NULL,0,0,0,0,NULL,NULL,'179831394164300001',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-11-23','179831394170400001',0,0,'179831394167500000',-9184,'179831394170400000','179831394165900028','WAG & WHISKER #685 FAIRVIEW OR',NULL,0,0,0,0,NULL,NULL,'179831394166200000',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-11-23','179831394170400002',0,0,'179831394167500000',-4231,'179831394170300034','179831394165900016','SUMMIT FUEL #141 CEDAR FALLS OR',NULL,0,0,0,0,NULL,NULL,'179831394166200000',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-11-24','179831394170400004',0,0,'179831394167300000',-5000,'179831394170400003','179831394165900036','NEIGHBORS FOOD BANK 639753',NULL,0,0,1,0,NULL,NULL,'179831394164300001',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-11-24','179831394170400005',0,0,'179831394168100000',-1249,'179831394170200002','179831394165900012',NULL,NULL,1,0,0,0,NULL,NULL,NULL,NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-11-24','179831394170400007',0,0,'179831394167500000',-624,'179831394170400006','179831394165900014','THIRD RAIL ROASTERS #790 FAIRVIEW OR',NULL,0,0,0,0,NULL,NULL,'179831394166200000',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-11-24','179831394170400008',0,0,'179831394167500000',-3446,'179831394170300034','179831394165900016','SUMMIT FUEL #104 MAPLETON OR',NULL,0,0,0,0,NULL,NULL,'179831394166200000',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-11-24','179831394170400009',0,0,'179831394167500000',-2049,'179831394170100002','179831394165900029','BELLWOOD PHARMACY #178 FAIRVIEW OR',NULL,0,0,0,0,NULL,NULL,'179831394166200000',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-11-25','179831394170400010',0,0,'179831394167500000',-7381,'179831394170100002','179831394165900029','BELLWOOD PHARMACY #476 CEDAR FALLS OR',NULL,0,0,0,0,NULL,NULL,'179831394166200000',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-11-25','179831394170400011',0,0,'179831394167500000',-9805,'179831394170400000','179831394165900028','WAG & WHISKER #971 FAIRVIEW OR',NULL,0,0,0,0,NULL,NULL,'179831394166200000',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-11-26','179831394170400013',0,0,'179831394168000002',-260000,'179831394170400012','179831394165900047','ACH OWNERS DRAW 494382',NULL,0,0,1,0,NULL,NULL,'179831394166200000','179831394167100000',NULL,NULL,NULL,NULL),
('179831394164300000','2026-11-26','179831394170400014',0,0,'179831394167200000',260000,'179831394170400012','179831394165900047','ACH OWNERS DRAW 391204',NULL,0,0,1,0,NULL,NULL,NULL,NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-11-26','179831394170400015',0,0,'179831394167300000',-808,'179831394170200006','179831394165900014','LITTLE WREN COFFEE #318 MAPLETON OR',NULL,0,0,0,0,NULL,NULL,'179831394164300001',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-11-26','179831394170400017',0,0,'179831394167500000',-8392,'179831394170400016','179831394165900035','POPPY FLOWERS #248 CEDAR FALLS OR',NULL,0,0,0,0,NULL,NULL,'179831394166200000',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-11-27','179831394170400019',0,0,'179831394167500000',-8484,'179831394170400018','179831394165900013','SAFFRON HOUSE #829 CEDAR FALLS OR',NULL,0,0,0,0,NULL,NULL,'179831394166200000',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-11-27','179831394170400021',0,0,'179831394167500000',-2847,'179831394170400020','179831394165900012','NORI ASIAN GROCER #471 CEDAR FALLS OR',NULL,0,0,0,0,NULL,NULL,'179831394166200000',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-11-27','179831394170400022',0,0,'179831394167200000',-11914,'179831394170300017','179831394165900012','POS DEBIT GREENLEAF MARKET #537 MAPLETON OR',NULL,0,0,0,0,NULL,NULL,NULL,NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-11-28','179831394170400024',0,0,'179831394167400000',7492,'179831394170400023','179831394165900001','ACH SAVINGS INTEREST 824616',NULL,0,0,1,0,NULL,NULL,NULL,NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-11-28','179831394170400025',0,0,'179831394167300000',-1017,'179831394170200010','179831394165900014','CAFE SOLANA #613 MAPLETON OR',NULL,0,0,0,0,NULL,NULL,'179831394164300001',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-11-28','179831394170400027',0,0,'179831394167500000',-6201,'179831394170400026','179831394165900013','TAQUERIA PALOMA #818 MAPLETON OR',NULL,0,0,0,0,NULL,NULL,'179831394166200000',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-11-28','179831394170500001',0,0,'179831394167300000',-323,'179831394170500000','179831394165900018','METRO VALLEY TRANSIT #916 FAIRVIEW OR',NULL,0,0,0,0,NULL,NULL,'179831394164300001',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-11-30','179831394170500002',0,0,'179831394167300000',-5380,'179831394170200008','179831394165900023','PARCEL & POST #878 FAIRVIEW OR',NULL,0,0,0,0,NULL,NULL,'179831394164300001',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-11-30','179831394170500003',0,0,'179831394167200000',-17556,'179831394170300017','179831394165900012','POS DEBIT GREENLEAF MARKET #921 CEDAR FALLS OR',NULL,0,0,0,0,NULL,NULL,NULL,NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-11-30','179831394170500004',0,0,'179831394167500000',-4909,'179831394170400000','179831394165900028','WAG & WHISKER #389 CEDAR FALLS OR',NULL,0,0,0,0,NULL,NULL,'179831394166200000',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-11-30','179831394170500005',0,0,'179831394167500000',-2660,'179831394170300017','179831394165900012','GREENLEAF MARKET #651 FAIRVIEW OR',NULL,0,0,0,0,NULL,NULL,'179831394166200000',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-12-01','179831394170500006',0,0,'179831394167200000',318462,'179831394170300000','179831394165900000','ACH BRIGHTWATER LABS PAYROLL 444127',NULL,0,0,1,0,NULL,NULL,NULL,NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-12-01','179831394170500008',0,0,'179831394167500000',-3253,'179831394170500007','179831394165900021','MARLOW DEPARTMENT STORE #317 CEDAR FALLS OR',NULL,0,0,0,0,NULL,NULL,'179831394166200000',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-12-01','179831394170500009',0,0,'179831394167500000',-1337,'179831394170200000','179831394165900023','BULK BARREL #529 MAPLETON OR',NULL,0,0,0,0,NULL,NULL,'179831394166200000',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-12-02','179831394170500011',0,0,'179831394167200000',-214000,'179831394170500010','179831394165900004','ACH HEARTHMERE HOME LOANS 501608',NULL,0,0,1,0,NULL,NULL,NULL,NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-12-02','179831394170500012',0,0,'179831394167500000',-4515,'179831394170200000','179831394165900012','BULK BARREL #399 CEDAR FALLS OR',NULL,0,0,0,0,NULL,NULL,'179831394166200000',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-12-02','179831394170500013',0,0,'179831394167500000',-1680,'179831394170400026','179831394165900013','TAQUERIA PALOMA #951 FAIRVIEW OR',NULL,0,0,0,0,NULL,NULL,'179831394166200000',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-12-02','179831394170500014',0,0,'179831394168000002',-1639,'179831394170200004','179831394165900043','POS DEBIT INKWELL ART SUPPLY #775 MAPLETON OR',NULL,0,0,0,0,NULL,NULL,'179831394166200000','179831394167100000',NULL,NULL,NULL,NULL),
('179831394164300000','2026-12-02','179831394170500016',0,0,'179831394167500000',-2950,'179831394170500015','179831394165900026','ORPHEUM CINEMA #554 CEDAR FALLS OR',NULL,0,0,0,0,NULL,NULL,'179831394166200000',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-12-03','179831394170500018',0,0,'179831394167200000',-70000,'179831394170500017','179831394165900047','ACH TRANSFER TO SAVINGS 181579',NULL,0,0,1,0,NULL,NULL,NULL,NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-12-03','179831394170500019',0,0,'179831394167400000',70000,'179831394170500017','179831394165900047','ACH TRANSFER TO SAVINGS 990468',NULL,0,0,1,0,NULL,NULL,NULL,NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-12-04','179831394170500021',0,0,'179831394167500000',-6400,'179831394170500020','179831394165900031','IRONWOOD GYM 109746',NULL,0,0,1,0,NULL,NULL,'179831394166200000',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-12-04','179831394170500022',0,0,'179831394167300000',-1737,'179831394170400026','179831394165900013','TAQUERIA PALOMA #587 MAPLETON OR',NULL,0,0,0,0,NULL,NULL,'179831394164300001',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-12-04','179831394170500024',0,0,'179831394167300000',-5268,'179831394170500023','179831394165900027','FRINGE HAIR STUDIO #189 FAIRVIEW OR',NULL,0,0,0,0,NULL,NULL,'179831394164300001',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-12-05','179831394170500026',0,0,'179831394167200000',-168000,'179831394170500025','179831394165900032','ACH LITTLE ACORNS PRESCHOOL 912868',NULL,0,0,1,0,NULL,NULL,NULL,NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-12-05','179831394170500028',0,0,'179831394168000002',-5999,'179831394170500027','179831394165900042','ACH EASEL DESIGN SUITE 542698',NULL,0,0,1,0,NULL,NULL,'179831394166200000','179831394167100000',NULL,NULL,NULL,NULL),
('179831394164300000','2026-12-05','179831394170500029',0,0,'179831394167500000',-1129,'179831394170100002','179831394165900029','BELLWOOD PHARMACY #339 CEDAR FALLS OR',NULL,0,0,0,0,NULL,NULL,'179831394166200000',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-12-05','179831394170500030',0,0,'179831394168100000',-1207,'179831394170200002','179831394165900012',NULL,NULL,1,0,0,0,NULL,NULL,NULL,NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-12-05','179831394170500031',0,0,'179831394167300000',-16425,'179831394170300007','179831394165900012','HARVEST & PINE #583 FAIRVIEW OR',NULL,0,0,0,0,NULL,NULL,'179831394164300001',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-12-06','179831394170600000',0,0,'179831394167200000',-38500,'179831394170500032','179831394165900015','ACH AXLEWOOD AUTO FINANCE 693864',NULL,0,0,1,0,NULL,NULL,NULL,NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-12-06','179831394170600001',0,0,'179831394167300000',-3460,'179831394170300034','179831394165900016','SUMMIT FUEL #922 CEDAR FALLS OR',NULL,0,0,0,0,NULL,NULL,'179831394164300001',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-12-07','179831394170600003',0,0,'179831394167300000',-1599,'179831394170600002','179831394165900011','REELHOUSE 427937',NULL,0,0,1,0,NULL,NULL,'179831394164300001',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-12-07','179831394170600004',0,0,'179831394167500000',-682,'179831394170400006','179831394165900014','THIRD RAIL ROASTERS #669 CEDAR FALLS OR',NULL,0,0,0,0,NULL,NULL,'179831394166200000',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-12-07','179831394170600005',0,0,'179831394168000002',-1445,'179831394170200004','179831394165900043','POS DEBIT INKWELL ART SUPPLY #756 FAIRVIEW OR',NULL,0,0,0,0,NULL,NULL,'179831394166200000','179831394167100000',NULL,NULL,NULL,NULL),
('179831394164300000','2026-12-08','179831394170600007',0,0,'179831394167200000',-17937,'179831394170600006','179831394165900007','ACH VALLEY POWER & GAS 572952',NULL,0,0,1,0,NULL,NULL,NULL,NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-12-09','179831394170600009',0,0,'179831394168000002',194389,'179831394170600008','179831394165900002','ACH KESTREL PUBLISHING 174552',NULL,0,0,1,0,NULL,NULL,'179831394166200000','179831394167100000',NULL,NULL,NULL,NULL),
('179831394164300000','2026-12-09','179831394170600010',0,0,'179831394167300000',-815,'179831394170500000','179831394165900018','METRO VALLEY TRANSIT #145 FAIRVIEW OR',NULL,0,0,0,0,NULL,NULL,'179831394164300001',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-12-09','179831394170600012',0,0,'179831394167300000',-304,'179831394170600011','179831394165900020','DOWNTOWN PARKING #728 CEDAR FALLS OR',NULL,0,0,0,0,NULL,NULL,'179831394164300001',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-12-09','179831394170600013',0,0,'179831394167300000',-487,'179831394170500000','179831394165900018','METRO VALLEY TRANSIT #269 FAIRVIEW OR',NULL,0,0,0,0,NULL,NULL,'179831394164300001',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-12-09','179831394170600014',0,0,'179831394167300000',-490,'179831394170200010','179831394165900014','CAFE SOLANA #610 CEDAR FALLS OR',NULL,0,0,0,0,NULL,NULL,'179831394164300001',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-12-10','179831394170600016',0,0,'179831394167200000',-6000,'179831394170600015','179831394165900047','ACH CASH WITHDRAWAL 237229',NULL,0,0,1,0,NULL,NULL,NULL,NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-12-10','179831394170600017',0,0,'179831394168100000',6000,'179831394170600015','179831394165900047',NULL,NULL,1,0,1,0,NULL,NULL,NULL,NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-12-10','179831394170600019',0,0,'179831394167300000',-2643,'179831394170600018','179831394165900035','FOXGLOVE BOOKS #797 MAPLETON OR',NULL,0,0,0,0,NULL,NULL,'179831394164300001',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-12-10','179831394170600020',0,0,'179831394167500000',-1749,'179831394170600011','179831394165900020','DOWNTOWN PARKING #887 CEDAR FALLS OR',NULL,0,0,0,0,NULL,NULL,'179831394166200000',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-12-10','179831394170600021',0,0,'179831394167300000',-3270,'179831394170300017','179831394165900012','GREENLEAF MARKET #102 CEDAR FALLS OR',NULL,0,0,0,0,NULL,NULL,'179831394164300001',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-12-11','179831394170600022',0,0,'179831394167200000',-7542,'179831394170000000','179831394165900008','ACH CITY WATER WORKS 468679',NULL,0,0,1,0,NULL,NULL,NULL,NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-12-11','179831394170600023',0,0,'179831394167300000',-2427,'179831394170200000','179831394165900012','BULK BARREL #444 FAIRVIEW OR',NULL,0,0,0,0,NULL,NULL,'179831394164300001',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-12-11','179831394170600024',0,0,'179831394167500000',-1821,'179831394170200008','179831394165900021','PARCEL & POST #970 CEDAR FALLS OR',NULL,0,0,0,0,NULL,NULL,'179831394166200000',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-12-11','179831394170600025',0,0,'179831394167500000',-1001,'179831394170400006','179831394165900014','THIRD RAIL ROASTERS #774 MAPLETON OR',NULL,0,0,0,0,NULL,NULL,'179831394166200000',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-12-11','179831394170600026',0,0,'179831394167500000',-491,'179831394170400006','179831394165900014','THIRD RAIL ROASTERS #519 FAIRVIEW OR',NULL,0,0,0,0,NULL,NULL,'179831394166200000',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-12-12','179831394170600027',0,0,'179831394167300000',-7000,'179831394170100004','179831394165900009','SKYLARK FIBER 188125',NULL,0,0,1,0,NULL,NULL,'179831394164300001',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-12-12','179831394170600028',1,0,'179831394167300000',-38620,'179831394170200008','179831394165900035','PARCEL & POST #711 MAPLETON OR',NULL,0,0,0,0,NULL,NULL,'179831394164300001',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-12-12','179831394170600029',0,0,'179831394167300000',-31121,'179831394170200008','179831394165900035','PARCEL & POST #711 MAPLETON OR',NULL,0,0,0,0,NULL,NULL,'179831394164300001',NULL,NULL,'179831394170600028',0,NULL),
('179831394164300000','2026-12-12','179831394170600030',0,0,'179831394167300000',-7499,'179831394170200008','179831394165900021','PARCEL & POST #711 MAPLETON OR',NULL,0,0,0,0,NULL,NULL,'179831394164300001',NULL,NULL,'179831394170600028',1,NULL),
('179831394164300000','2026-12-12','179831394170700000',0,0,'179831394167500000',-1502,'179831394170600031','179831394165900013','EMBER PIZZA #235 FAIRVIEW OR','Dad''s birthday dinner',0,0,0,0,NULL,NULL,'179831394166200000',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-12-12','179831394170700002',0,0,'179831394167500000',-2014,'179831394170700001','179831394165900026','LUCKY PIN LANES #124 MAPLETON OR',NULL,0,0,0,0,NULL,NULL,'179831394166200000',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-12-12','179831394170700003',0,0,'179831394167500000',-4436,'179831394170300034','179831394165900016','SUMMIT FUEL #236 MAPLETON OR',NULL,0,0,0,0,NULL,NULL,'179831394166200000',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-12-14','179831394170700004',0,0,'179831394167500000',-601,'179831394170200010','179831394165900014','CAFE SOLANA #865 MAPLETON OR',NULL,0,0,0,0,NULL,NULL,'179831394166200000',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-12-14','179831394170700005',0,0,'179831394167300000',-891,'179831394170200010','179831394165900014','CAFE SOLANA #868 CEDAR FALLS OR',NULL,0,0,0,0,NULL,NULL,'179831394164300001',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-12-15','179831394170700006',0,0,'179831394167200000',318462,'179831394170300000','179831394165900000','ACH BRIGHTWATER LABS PAYROLL 258725',NULL,0,0,1,0,NULL,NULL,NULL,NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-12-15','179831394170700007',0,0,'179831394167500000',-861,'179831394170200006','179831394165900014','LITTLE WREN COFFEE #656 CEDAR FALLS OR',NULL,0,0,0,0,NULL,NULL,'179831394166200000',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-12-15','179831394170700008',0,0,'179831394168100000',-3874,'179831394170200002','179831394165900012',NULL,NULL,1,0,0,0,NULL,NULL,NULL,NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-12-15','179831394170700009',0,0,'179831394167300000',-6452,'179831394170500023','179831394165900027','FRINGE HAIR STUDIO #339 MAPLETON OR',NULL,0,0,0,0,NULL,NULL,'179831394164300001',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-12-16','179831394170700010',0,0,'179831394167200000',-80000,'179831394170300004','179831394165900047','ACH TRANSFER TO BROKERAGE 264551',NULL,0,0,1,0,NULL,NULL,NULL,NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-12-16','179831394170700011',0,0,'179831394167700000',80000,'179831394170300004','179831394165900047','ACH TRANSFER TO BROKERAGE 259122',NULL,0,0,1,0,NULL,NULL,NULL,NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-12-17','179831394170700012',0,0,'179831394167200000',-16850,'179831394170300010','179831394165900037','ACH EVERGREEN MUTUAL 898279',NULL,0,0,1,0,NULL,NULL,NULL,NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-12-17','179831394170700013',0,0,'179831394167300000',-3598,'179831394170200008','179831394165900023','PARCEL & POST #654 MAPLETON OR',NULL,0,0,0,1,NULL,NULL,'179831394164300001',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-12-17','179831394170700014',0,0,'179831394167300000',-521,'179831394170200010','179831394165900014','CAFE SOLANA #527 FAIRVIEW OR',NULL,0,0,0,1,NULL,NULL,'179831394164300001',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-12-17','179831394170700015',0,0,'179831394167300000',-420,'179831394170200006','179831394165900014','LITTLE WREN COFFEE #522 FAIRVIEW OR',NULL,0,0,0,1,'179831394164300001',NULL,'179831394164300001',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-12-18','179831394170700016',0,0,'179831394167200000',-3514,'179831394170300017','179831394165900012','POS DEBIT GREENLEAF MARKET #654 FAIRVIEW OR',NULL,0,0,0,1,'179831394166200000',NULL,NULL,NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-12-18','179831394170700018',0,0,'179831394167500000',-36739,'179831394170700017','179831394165900017','GUSS GARAGE #592 FAIRVIEW OR',NULL,0,0,0,0,NULL,NULL,'179831394166200000',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-12-18','179831394170700019',0,0,'179831394167500000',-6195,'179831394170500007','179831394165900021','MARLOW DEPARTMENT STORE #973 FAIRVIEW OR',NULL,0,0,0,0,NULL,NULL,'179831394166200000',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-12-19','179831394170700020',0,0,'179831394167300000',-9640,'179831394170300014','179831394165900010','BEACON MOBILE 475415',NULL,0,0,1,0,NULL,NULL,'179831394164300001',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-12-19','179831394170700022',0,0,'179831394167300000',-4122,'179831394170700021','179831394165900016','ROADRUNNER GAS #271 MAPLETON OR',NULL,0,0,0,1,NULL,NULL,'179831394164300001',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-12-20','179831394170700024',0,0,'179831394167500000',4800,'179831394170700023','179831394165900022','THREAD & TIMBER #115 FAIRVIEW OR','Returned the jacket',0,0,0,1,'179831394166200000',NULL,'179831394166200000',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-12-20','179831394170700025',0,0,'179831394167300000',-2353,'179831394170600018','179831394165900021','FOXGLOVE BOOKS #600 FAIRVIEW OR',NULL,0,0,0,0,NULL,NULL,'179831394164300001',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-12-20','179831394170700026',0,0,'179831394167300000',-479,'179831394170200010','179831394165900014','CAFE SOLANA #421 MAPLETON OR',NULL,0,0,0,0,NULL,NULL,'179831394164300001',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-12-20','179831394170700027',0,0,'179831394167200000',-102490,'179831394170300019','179831394165900048','ACH CARD PAYMENT 735654',NULL,0,0,0,0,NULL,NULL,NULL,NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-12-20','179831394170700028',0,0,'179831394167300000',102490,'179831394170300019','179831394165900048','CARD PAYMENT 387927',NULL,0,0,0,0,NULL,NULL,'179831394164300001',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-12-20','179831394170700029',0,0,'179831394167200000',-138289,'179831394170300019','179831394165900048','ACH CARD PAYMENT 713654',NULL,0,0,0,0,NULL,NULL,NULL,NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-12-20','179831394170700030',0,0,'179831394167500000',138289,'179831394170300019','179831394165900048','CARD PAYMENT 441425',NULL,0,0,0,0,NULL,NULL,'179831394166200000',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-12-21','179831394170700031',0,0,'179831394167500000',-1699,'179831394170300024','179831394165900011','TUNEWELL 387676',NULL,0,0,1,0,NULL,NULL,'179831394166200000',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-12-21','179831394170700033',0,1,'179831394167300000',-12000,'179831394170700032','179831394165900035','RIVERSIDE PLAYHOUSE #230 FAIRVIEW OR','Surprise for Sam',0,0,0,0,NULL,NULL,'179831394164300001',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-12-21','179831394170700034',0,0,'179831394168000002',-2475,'179831394170200004','179831394165900043','POS DEBIT INKWELL ART SUPPLY #156 CEDAR FALLS OR',NULL,0,0,0,1,'179831394164300001',NULL,'179831394166200000','179831394167100000',NULL,NULL,NULL,NULL),
('179831394164300000','2026-12-21','179831394170700035',0,0,'179831394167500000',-2626,'179831394170400026','179831394165900013','TAQUERIA PALOMA #774 MAPLETON OR','Lunch with Priya',0,0,0,1,NULL,NULL,'179831394166200000',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-12-22','179831394170700036',0,0,'179831394168000002',98523,'179831394170300029','179831394165900002','ACH TANDEM CREATIVE 747272',NULL,0,0,1,0,NULL,NULL,'179831394166200000','179831394167100000',NULL,NULL,NULL,NULL),
('179831394164300000','2026-12-22','179831394170700038',0,0,'179831394167300000',-8640,'179831394170700037','179831394165900013','THE COPPER KETTLE #768 FAIRVIEW OR','Team lunch, expense report sent',0,0,0,0,NULL,NULL,'179831394164300001',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-12-22','179831394170700039',0,0,'179831394167300000',-10485,'179831394170400026','179831394165900013','TAQUERIA PALOMA #448 FAIRVIEW OR',NULL,0,0,0,1,NULL,NULL,'179831394164300001',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-12-22','179831394170700040',0,0,'179831394167300000',-15596,'179831394170400020','179831394165900012','NORI ASIAN GROCER #457 MAPLETON OR',NULL,0,0,0,0,NULL,NULL,'179831394164300001',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-12-23','179831394170700041',1,0,'179831394167300000',-18432,'179831394170200000','179831394165900012','BULK BARREL #407 MAPLETON OR',NULL,0,0,0,0,NULL,NULL,'179831394164300001',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-12-23','179831394170700042',0,0,'179831394167300000',-12222,'179831394170200000','179831394165900012','BULK BARREL #407 MAPLETON OR',NULL,0,0,0,0,NULL,NULL,'179831394164300001',NULL,NULL,'179831394170700041',0,NULL),
('179831394164300000','2026-12-23','179831394170700043',0,0,'179831394167300000',-6210,'179831394170200000','179831394165900023','BULK BARREL #407 MAPLETON OR',NULL,0,0,0,0,NULL,NULL,'179831394164300001',NULL,NULL,'179831394170700041',1,NULL),
('179831394164300000','2026-12-23','179831394170700044',0,0,'179831394167500000',-1769,'179831394170200000','179831394165900023','BULK BARREL #396 FAIRVIEW OR',NULL,0,0,0,1,NULL,NULL,'179831394166200000',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-12-23','179831394170700046',0,0,'179831394167300000',-5417,'179831394170700045','179831394165900013','LOTUS & LIME #781 MAPLETON OR',NULL,0,0,0,0,NULL,NULL,'179831394164300001',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-12-23','179831394170700047',0,0,'179831394167300000',-831,'179831394170200006','179831394165900014','LITTLE WREN COFFEE #764 FAIRVIEW OR',NULL,0,0,0,0,NULL,NULL,'179831394164300001',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-12-24','179831394170700048',0,0,'179831394167300000',-5000,'179831394170400003','179831394165900036','NEIGHBORS FOOD BANK 244019',NULL,0,0,1,0,NULL,NULL,'179831394164300001',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-12-24','179831394170700050',0,0,'179831394167300000',-1850,'179831394170700049','179831394165900046','HARBOR STREET KIOSK #229 CEDAR FALLS OR',NULL,0,0,0,1,NULL,NULL,'179831394164300001',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-12-24','179831394170700051',0,0,'179831394167500000',-4001,'179831394170300034','179831394165900016','SUMMIT FUEL #264 FAIRVIEW OR',NULL,0,0,0,0,NULL,NULL,'179831394166200000',NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-12-24','179831394181100000',0,0,'179831394168100000',-1234,'179831394181200000','179831394165900012',NULL,'Paid in cash',1,0,0,0,NULL,NULL,NULL,NULL,NULL,NULL,NULL,'2026-12-24'),
('179831394164300000','2026-12-26','179831394170700052',0,0,'179831394168000002',-260000,'179831394170400012','179831394165900047','ACH OWNERS DRAW 401447',NULL,0,0,1,0,NULL,NULL,'179831394166200000','179831394167100000',NULL,NULL,NULL,NULL),
('179831394164300000','2026-12-26','179831394170700053',0,0,'179831394167200000',260000,'179831394170400012','179831394165900047','ACH OWNERS DRAW 301531',NULL,0,0,1,0,NULL,NULL,NULL,NULL,NULL,NULL,NULL,NULL),
('179831394164300000','2026-12-26','179831394170700054',0,0,'179831394167300000',-675,'179831394170200006','179831394165900014','LITTLE WREN COFFEE #984 MAPLETON OR',NULL,0,1,0,0,NULL,NULL,'179831394164300001',NULL,NULL,NULL,NULL,NULL);
insert into "attachment" values
('179831394194100000','179831394164300000','179831394170700054','c25e5bf1905770b1136a1b935f1a0c049cf364e5f61dca7fd060d108c1785a0a','receipt','png',8);
insert into "transactionTotal" values
('179831394164300000','179831394170000000','179831394167200000',0,2,-14343),
('179831394164300000','179831394170100000','179831394167300000',0,1,-4275),
('179831394164300000','179831394170100000','179831394167500000',0,1,-17350),
('179831394164300000','179831394170100002','179831394167300000',0,1,-2512),
('179831394164300000','179831394170100002','179831394167500000',0,3,-10559),
('179831394164300000','179831394170100004','179831394167300000',0,2,-14000),
('179831394164300000','179831394170100006','179831394167300000',0,2,-8104),
('179831394164300000','179831394170200000','179831394167200000',0,1,-11073),
('179831394164300000','179831394170200000','179831394167300000',0,4,-24094),
('179831394164300000','179831394170200000','179831394167500000',0,5,-15385),
('179831394164300000','179831394170200002','179831394168100000',0,5,-11095),
('179831394164300000','179831394170200004','179831394168000002',0,4,-7168),
('179831394164300000','179831394170200006','179831394167300000',0,5,-3436),
('179831394164300000','179831394170200006','179831394167500000',0,3,-2379),
('179831394164300000','179831394170200008','179831394167300000',0,4,-47598),
('179831394164300000','179831394170200008','179831394167500000',0,2,-3233),
('179831394164300000','179831394170200010','179831394167300000',0,7,-4575),
('179831394164300000','179831394170200010','179831394167500000',0,2,-1579),
('179831394164300000','179831394170300000','179831394167200000',0,3,955386),
('179831394164300000','179831394170300004','179831394167200000',0,2,-160000),
('179831394164300000','179831394170300004','179831394167700000',0,2,160000),
('179831394164300000','179831394170300007','179831394167200000',0,2,-24901),
('179831394164300000','179831394170300007','179831394167300000',0,2,-21000),
('179831394164300000','179831394170300007','179831394167500000',0,1,-13305),
('179831394164300000','179831394170300010','179831394167200000',0,2,-33700),
('179831394164300000','179831394170300014','179831394167300000',0,2,-19280),
('179831394164300000','179831394170300017','179831394167200000',0,3,-32984),
('179831394164300000','179831394170300017','179831394167300000',0,1,-3270),
('179831394164300000','179831394170300017','179831394167500000',0,2,-7667),
('179831394164300000','179831394170300019','179831394167200000',0,4,-587197),
('179831394164300000','179831394170300019','179831394167300000',0,2,293465),
('179831394164300000','179831394170300019','179831394167500000',0,2,293732),
('179831394164300000','179831394170300024','179831394167500000',0,2,-3398),
('179831394164300000','179831394170300029','179831394168000002',0,2,304311),
('179831394164300000','179831394170300034','179831394167300000',0,2,-8914),
('179831394164300000','179831394170300034','179831394167500000',0,4,-16114),
('179831394164300000','179831394170400000','179831394167500000',0,3,-23898),
('179831394164300000','179831394170400003','179831394167300000',0,2,-10000),
('179831394164300000','179831394170400006','179831394167500000',0,4,-2798),
('179831394164300000','179831394170400012','179831394167200000',0,2,520000),
('179831394164300000','179831394170400012','179831394168000002',0,2,-520000),
('179831394164300000','179831394170400016','179831394167500000',0,1,-8392),
('179831394164300000','179831394170400018','179831394167500000',0,1,-8484),
('179831394164300000','179831394170400020','179831394167300000',0,1,-15596),
('179831394164300000','179831394170400020','179831394167500000',0,1,-2847),
('179831394164300000','179831394170400023','179831394167400000',0,1,7492),
('179831394164300000','179831394170400026','179831394167300000',0,2,-12222),
('179831394164300000','179831394170400026','179831394167500000',0,3,-10507),
('179831394164300000','179831394170500000','179831394167300000',0,3,-1625),
('179831394164300000','179831394170500007','179831394167500000',0,2,-9448),
('179831394164300000','179831394170500010','179831394167200000',0,1,-214000),
('179831394164300000','179831394170500015','179831394167500000',0,1,-2950),
('179831394164300000','179831394170500017','179831394167200000',0,1,-70000),
('179831394164300000','179831394170500017','179831394167400000',0,1,70000),
('179831394164300000','179831394170500020','179831394167500000',0,1,-6400),
('179831394164300000','179831394170500023','179831394167300000',0,2,-11720),
('179831394164300000','179831394170500025','179831394167200000',0,1,-168000),
('179831394164300000','179831394170500027','179831394168000002',0,1,-5999),
('179831394164300000','179831394170500032','179831394167200000',0,1,-38500),
('179831394164300000','179831394170600002','179831394167300000',0,1,-1599),
('179831394164300000','179831394170600006','179831394167200000',0,1,-17937),
('179831394164300000','179831394170600008','179831394168000002',0,1,194389),
('179831394164300000','179831394170600011','179831394167300000',0,1,-304),
('179831394164300000','179831394170600011','179831394167500000',0,1,-1749),
('179831394164300000','179831394170600015','179831394167200000',0,1,-6000),
('179831394164300000','179831394170600015','179831394168100000',0,1,6000),
('179831394164300000','179831394170600018','179831394167300000',0,2,-4996),
('179831394164300000','179831394170600031','179831394167500000',0,1,-1502),
('179831394164300000','179831394170700001','179831394167500000',0,1,-2014),
('179831394164300000','179831394170700017','179831394167500000',0,1,-36739),
('179831394164300000','179831394170700021','179831394167300000',0,1,-4122),
('179831394164300000','179831394170700023','179831394167500000',0,1,4800),
('179831394164300000','179831394170700032','179831394167300000',1,1,-12000),
('179831394164300000','179831394170700037','179831394167300000',0,1,-8640),
('179831394164300000','179831394170700045','179831394167300000',0,1,-5417),
('179831394164300000','179831394170700049','179831394167300000',0,1,-1850),
('179831394164300000','179831394181200000','179831394168100000',0,1,-1234);
CREATE INDEX imageUnclaimed on image (householdId, expiresAt) where expiresAt is not null;
CREATE INDEX userByHousehold on user (householdId);
CREATE INDEX householdInviteByHousehold on householdInvite (householdId);
CREATE INDEX sessionByUser on session (userId);
CREATE INDEX sentNotificationByUser on sentNotification (userId);
CREATE INDEX businessEntityByHousehold on businessEntity (householdId);
CREATE INDEX credentialByHousehold on credential (householdId);
CREATE INDEX accountByHousehold on account (householdId);
CREATE INDEX balanceHistoryByHousehold on balanceHistory (householdId);
CREATE INDEX holdingByAccount on holding (householdId, accountId);
CREATE INDEX categoryGroupByHousehold on categoryGroup (householdId);
CREATE UNIQUE INDEX categoryByKey on category (householdId, systemCategory);
CREATE UNIQUE INDEX merchantByName on merchant (householdId, nameKey);
CREATE INDEX tagByHousehold on tag (householdId);
CREATE INDEX transactionTagByTag on transactionTag (tagId, householdId);
CREATE INDEX transactionByAccount on "transaction" (accountId, householdId, date, id, hasSplits, hideFromReports);
CREATE INDEX transactionByCategory on "transaction" (categoryId, householdId, hasSplits, hideFromReports, accountId, cents);
CREATE INDEX transactionByMerchant on "transaction" (merchantId, householdId);
CREATE INDEX transactionByAmount on "transaction" (abs(cents), householdId);
CREATE INDEX transactionToReview on "transaction" (householdId, date, id) where needsReview = 1;
CREATE INDEX transactionByParent on "transaction" (parentId) where parentId is not null;
CREATE INDEX attachmentByTransaction on attachment (transactionId);
CREATE TRIGGER transactionAdded after insert on "transaction" begin 
  insert into transactionTotal
    select new.householdId, new.merchantId, new.accountId, new.hideFromReports, 1, new.cents where not new.hasSplits
    on conflict do update set count = count + 1, cents = cents + excluded.cents;
 end;
CREATE TRIGGER transactionDeleted after delete on "transaction" begin 
  update transactionTotal set count = count - 1, cents = cents - old.cents
    where not old.hasSplits
      and (householdId, merchantId, accountId, hideFromReports)
        = (old.householdId, old.merchantId, old.accountId, old.hideFromReports);
 end;
CREATE TRIGGER transactionChanged
      after update of merchantId, accountId, hideFromReports, hasSplits, cents on "transaction"
      begin 
  update transactionTotal set count = count - 1, cents = cents - old.cents
    where not old.hasSplits
      and (householdId, merchantId, accountId, hideFromReports)
        = (old.householdId, old.merchantId, old.accountId, old.hideFromReports);
 
  insert into transactionTotal
    select new.householdId, new.merchantId, new.accountId, new.hideFromReports, 1, new.cents where not new.hasSplits
    on conflict do update set count = count + 1, cents = cents + excluded.cents;
 end;
CREATE INDEX refreshByHousehold on refresh (householdId);
CREATE INDEX accountRefreshByOutcome on accountRefresh (householdId, outcome);
