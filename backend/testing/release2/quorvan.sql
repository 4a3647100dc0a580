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
    , sessionId text references session (id) on delete cascade);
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
    , isSample boolean not null default 0);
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
    , financialProfile json_text not null default '{}', pictureId text references image (id) on delete set null);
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
    , invitedBy text references user (id) on delete cascade);
CREATE TABLE signIn (
  householdId text not null references household (id) on delete cascade,
  userId text not null references user (id) on delete cascade,
      passwordHash text,
      passwordNeedsReset boolean not null default 0,
      asksForMailedCode boolean not null default 1,
      totpSecret text,
      totpLastStep integer not null default 0, newTotpSecret text,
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
CREATE TABLE supportAccessGrant (
  householdId text not null references household (id) on delete cascade,
  userId text not null references user (id) on delete cascade,
      id text primary key,
      createdAt text not null,
      expiresAt text not null,
      unique (userId)
    );
CREATE TABLE madeSample (madeAt text not null, ownerEmail text not null default 'alex@example.com');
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
CREATE TABLE notification (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      userId text not null references user (id) on delete cascade,
      type text not null,
      title text not null,
      body text not null,
      action text not null,
      actionLabel text,
      isPinned boolean not null,
      logo text,
      eventData json_text not null,
      key text,
      createdAt text not null,
      deliveredAt text,
      seenAt text,
      readAt text,
      dismissedAt text,
      unique (householdId, key, userId)
    );
CREATE TABLE notificationPreference (
      userId text not null references user (id) on delete cascade,
      householdId text not null references household (id) on delete cascade,
      type text not null,
      inAppEnabled boolean,
      emailEnabled boolean,
      pushEnabled boolean,
      amounts json_text not null default '{}',
      primary key (userId, type)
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
CREATE TABLE job (
        id text primary key,
        householdId text not null references household (id) on delete cascade,
        userId text references user (id) on delete set null,
        name text not null,
        key text,
        data text not null,
        dueAt text not null,
        starts integer not null default 0,
        unique (householdId, name, key)
      );
CREATE TABLE answeredWrite (
        householdId text not null references household (id) on delete cascade,
        userId text not null references user (id) on delete cascade,
        keyHash text not null,
        requestHash text not null,
        answer text not null,
        createdAt text not null,
        primary key (userId, keyHash)
      );
CREATE TABLE credential (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      institutionId text not null,
      dataProvider text not null,
      userId text references user (id) on delete set null,
      updateRequired boolean not null default 0,
      createdAt text not null
    , syncDisabledAt text, syncDisabledReason text, disconnectedFromDataProviderAt text);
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
    , growthRate real, includeInGoalContributions boolean not null default 0, dataProvider text, dataProviderAccountId text);
CREATE TABLE balanceHistory (
      accountId text primary key references account (id) on delete cascade,
      householdId text not null references household (id) on delete cascade,
      firstDay text not null,
      lastDay text not null,
      dailyCents json_text not null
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
    , logoId text references image (id) on delete set null, deletedAt text);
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
      splitPosition integer, inBalanceFrom text, reviewedByUserId text references user (id) on delete set null, ownerOverriddenAt text, isLinkedToPaydownBudget boolean not null default 0, earlierGoalId text references earlierGoal (id) on delete set null,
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
CREATE TABLE searchTotal (
      householdId text not null references household (id) on delete cascade,
      merchantId text not null,
      categoryId text not null,
      accountId text not null,
      hideFromReports boolean not null,
      parentId text not null,
      statement text not null,
      notes text not null,
      count integer not null,
      cents integer not null,
      primary key (householdId, merchantId, categoryId, accountId, hideFromReports, parentId, statement, notes)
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
CREATE TABLE connectSession (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      userId text not null references user (id) on delete cascade,
      dataProvider text not null,
      tokenHash text not null unique,
      credentialId text references credential (id) on delete cascade,
      institutionId text,
      products json_text,
      publicTokenHash text unique,
      finishedAt text,
      exchangedAt text,
      linkedCredentialId text references credential (id) on delete set null,
      createdAt text not null,
      expiresAt text not null
    );
CREATE TABLE coinbaseGrant (
      codeHash text primary key,
      clientId text not null,
      redirectUri text not null,
      codeChallenge text not null,
      expiresAt text not null
    );
CREATE TABLE feedbackEvent (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      userId text references user (id) on delete set null,
      accountId text references account (id) on delete set null,
      formName text not null,
      formVersion text,
      answers text not null,
      metadata text not null,
      createdAt text not null
    );
CREATE TABLE institutionRequest (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      userId text references user (id) on delete set null,
      institutionName text not null,
      website text,
      description text,
      createdAt text not null
    );
CREATE TABLE institutionIssueReport (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      userId text references user (id) on delete set null,
      credentialId text references credential (id) on delete set null,
      accountId text references account (id) on delete set null,
      issues text not null,
      additionalNotes text,
      createdAt text not null
    );
CREATE TABLE uploadedStatement (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      accountId text not null references account (id) on delete cascade,
      startDate text,
      endDate text,
      fileHash text not null,
      createdAt text not null
    );
CREATE TABLE uploadedStatementRow (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      statementId text not null references uploadedStatement (id) on delete cascade,
      transactionId text references "transaction" (id) on delete set null,
      date text not null,
      cents integer not null,
      description text not null
    );
CREATE TABLE supportTicket (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      userId text references user (id) on delete set null,
      email text not null,
      topic text not null,
      reason text,
      impact text,
      description text not null,
      institutionName text,
      credentialId text references credential (id) on delete set null,
      tags text not null default '[]',
      appVersion text,
      tokenHash text not null unique,
      createdAt text not null
    );
CREATE TABLE supportTicketFile (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      ticketId text not null references supportTicket (id) on delete cascade,
      name text not null,
      contentType text not null,
      sizeBytes integer not null,
      content blob not null
    );
CREATE TABLE earlierGoal (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      name text not null,
      objective text not null,
      priority integer not null,
      targetCents integer,
      startingCents integer,
      plannedPretaxCents integer,
      imageStorageProvider text,
      imageStorageProviderId text,
      completedAt text,
      archivedAt text,
      archivedCents integer,
      newGoalId text references savingsGoal (id) on delete set null,
      createdAt text not null
    );
CREATE TABLE earlierGoalAllocation (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      goalId text not null references earlierGoal (id) on delete cascade,
      accountId text not null references account (id) on delete cascade,
      cents integer,
      monthStartCents integer not null default 0,
      changedMonth text not null,
      unique (goalId, accountId)
    );
CREATE TABLE earlierGoalPlan (
      householdId text not null references household (id) on delete cascade,
      goalId text not null references earlierGoal (id) on delete cascade,
      month text not null,
      isOnwards boolean not null,
      cents integer not null,
      primary key (goalId, month, isOnwards)
    ) without rowid;
CREATE TABLE goalsUpdate (
      householdId text primary key references household (id) on delete cascade,
      status text,
      errorMessage text,
      completedAt text
    ) without rowid;
CREATE TABLE savingsGoal (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      name text not null,
      type text not null,
      priority integer not null,
      isSinkingFund boolean not null default 0,
      targetCents integer,
      targetDate text,
      imageStorageProvider text,
      imageStorageProviderId text,
      archivedAt text,
      createdAt text not null
    );
CREATE TABLE savingsGoalEvent (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      goalId text not null references savingsGoal (id) on delete cascade,
      accountId text not null references account (id) on delete cascade,
      transactionId text unique references "transaction" (id) on delete set null,
      type text not null,
      date text not null,
      cents integer not null,
      includeInBudget boolean not null,
      notes text,
      isInitial boolean not null default 0,
      isExternal boolean not null default 0,
      isSplit boolean not null default 0,
      createdAt text not null
    );
CREATE TABLE savingsGoalLink (
      accountId text primary key references account (id) on delete cascade,
      householdId text not null references household (id) on delete cascade,
      goalId text not null references savingsGoal (id) on delete cascade,
      startDay text not null,
      includeRebalancesInBudget boolean not null
    );
CREATE TABLE savingsGoalPlan (
      householdId text not null references household (id) on delete cascade,
      goalId text not null references savingsGoal (id) on delete cascade,
      accountId text references account (id) on delete cascade,
      month text not null,
      isOnwards boolean not null,
      cents integer not null
    );
CREATE TABLE savingsGoalCover (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      accountId text not null references account (id) on delete cascade,
      transactionId text unique references "transaction" (id) on delete set null,
      createdAt text not null
    );
CREATE TABLE savingsGoalCoveredEvent (
      coverId text not null references savingsGoalCover (id) on delete cascade,
      eventId text not null references savingsGoalEvent (id) on delete cascade,
      householdId text not null references household (id) on delete cascade,
      cents integer not null,
      primary key (coverId, eventId)
    ) without rowid;
CREATE TABLE creditReportLink (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      userId text not null unique references user (id) on delete cascade,
      status text not null,
      errorMessage text,
      isBillSyncTrackingEnabled boolean not null,
      creditScoreTrackingStatus text not null default 'disabled',
      reportedOn text,
      createdAt text not null
    );
CREATE TABLE liability (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      linkId text not null references creditReportLink (id) on delete cascade,
      cardId text not null unique references account (id) on delete cascade,
      accountId text unique references account (id) on delete set null,
      createdAt text not null
    );
CREATE TABLE liabilityStatement (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      liabilityId text not null references liability (id) on delete cascade,
      closesOn text not null,
      dueDate text not null,
      reportedCents integer,
      changedCents integer,
      mark text,
      markedAt text,
      unique (liabilityId, closesOn)
    );
CREATE TABLE creditScore (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      linkId text not null references creditReportLink (id) on delete cascade,
      reportedOn text not null,
      score integer not null,
      unique (linkId, reportedOn)
    );
CREATE TABLE recurringStream (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      merchantId text unique references merchant (id) on delete cascade,
      liabilityId text unique references liability (id) on delete cascade,
      frequency text not null,
      cents integer,
      baseDate text not null,
      dayOfTheMonth integer,
      isActive boolean not null default 1,
      isApproximate boolean not null default 0,
      reviewStatus text not null,
      categoryId text references category (id) on delete set null,
      accountId text references account (id) on delete set null,
      createdAt text not null,
      check ((merchantId is null) <> (liabilityId is null))
    );
CREATE TABLE recurringMatch (
      transactionId text primary key references "transaction" (id) on delete cascade,
      householdId text not null references household (id) on delete cascade,
      streamId text not null references recurringStream (id) on delete cascade,
      date text not null,
      unique (streamId, date)
    );
CREATE TABLE recurringChoice (
      transactionId text primary key references "transaction" (id) on delete cascade,
      householdId text not null references household (id) on delete cascade
    );
CREATE TABLE recurringSearch (
      householdId text primary key references household (id) on delete cascade,
      startedAt text not null,
      finishedAt text,
      nextAt text,
      createdCount integer
    );
CREATE TABLE debtPaydownBudget (
      householdId text not null references household (id) on delete cascade,
      accountId text not null references account (id) on delete cascade,
      month text not null,
      isOnwards boolean not null,
      cents integer not null,
      primary key (accountId, month, isOnwards)
    ) without rowid;
CREATE TABLE rule (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      position integer not null,
      definition json_text not null
    );
CREATE TABLE ruleApplication (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      ruleId text not null references rule (id) on delete cascade,
      appliedAt text not null,
      count integer not null
    );
CREATE TABLE budgetAmount (
      householdId text not null references household (id) on delete cascade,
      categoryId text references category (id) on delete cascade,
      categoryGroupId text references categoryGroup (id) on delete cascade,
      month text not null,
      isOnwards boolean not null,
      cents integer not null
    );
CREATE TABLE budgetRollover (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      categoryId text references category (id) on delete cascade,
      categoryGroupId text references categoryGroup (id) on delete cascade,
      startMonth text not null,
      endMonth text,
      startingCents integer not null,
      targetCents integer,
      frequency text not null,
      type text not null
    );
CREATE TABLE savedReport (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      name text not null,
      view text not null,
      filters text not null
    );
CREATE TABLE netWorthMark (
      householdId text primary key references household (id) on delete cascade,
      balances json_text not null,
      highestCents integer not null
    );
CREATE TABLE receipt (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      vendor text not null,
      status text not null default 'pending',
      createdAt text not null,
      updatedAt text not null,
      startedAt text,
      endedAt text,
      mailText text,
      pictureId text references image (id) on delete set null,
      thumbnailId text references image (id) on delete set null,
      filename text,
      merchantName text,
      date text,
      subtotalCents integer,
      taxCents integer,
      tipCents integer,
      feesCents integer,
      discountCents integer,
      totalCents integer,
      transactionId text unique references "transaction" (id) on delete set null,
      isSplitSkipped boolean not null default 0
    );
CREATE TABLE receiptItem (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      receiptId text not null references receipt (id) on delete cascade,
      position integer not null,
      title text not null,
      quantity integer not null,
      priceCents integer not null,
      totalCents integer not null,
      categoryId text references category (id) on delete set null
    );
CREATE TABLE itemCategory (
      householdId text not null references household (id) on delete cascade,
      titleKey text not null,
      categoryId text not null references category (id) on delete cascade,
      primary key (householdId, titleKey)
    ) without rowid;
CREATE TABLE receiptSettings (
      householdId text primary key references household (id) on delete cascade,
      splitsTransactions boolean not null default 0,
      addsNotes boolean not null default 0,
      createdAt text not null,
      updatedAt text not null
    );
CREATE TABLE trustedSender (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      email text not null,
      emailKey text not null,
      createdAt text not null,
      verifiedAt text,
      unique (householdId, emailKey)
    );
CREATE TABLE reviewCheckin (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      userId text not null references user (id) on delete cascade,
      reviewType text not null,
      reviewStartDate text not null,
      lastPageIndexViewed integer not null default 0,
      completedAt text
    );
CREATE TABLE insightRun (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      status text not null,
      trigger text not null,
      createdAt text not null,
      startedAt text,
      completedAt text,
      errorMessage text
    );
CREATE TABLE insight (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      runId text not null references insightRun (id) on delete cascade,
      type text not null,
      merchantId text references merchant (id) on delete set null,
      merchantName text not null,
      relatedMerchantId text references merchant (id) on delete set null,
      status text not null,
      lowCents integer not null,
      highCents integer not null,
      costCents integer not null,
      capturedCents integer,
      content json_text not null,
      denialReason text,
      createdAt text not null,
      deletedAt text
    );
CREATE TABLE assistantThread (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      userId text not null references user (id) on delete cascade,
      agentType text,
      subject text,
      createdAt text not null,
      lastMessageSentAt text,
      awaitedId text,
      isBegun boolean not null default 0
    );
CREATE TABLE assistantMessage (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      threadId text not null references assistantThread (id) on delete cascade,
      kind text not null check (kind in ('user', 'status', 'assistant')),
      content text not null,
      contentSubtext text,
      state text,
      suggestedPrompts json_text,
      createdAt text not null
    );
CREATE TABLE assistantFeedback (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      messageId text not null references assistantMessage (id) on delete cascade,
      userId text not null references user (id) on delete cascade,
      feedbackType text not null check (feedbackType in ('positive', 'negative')),
      details json_text not null,
      comments text,
      createdAt text not null
    );
CREATE TABLE smartPrompt (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      userId text not null references user (id) on delete cascade,
      promptText text not null,
      promptSegments json_text not null,
      category text,
      subjectType text,
      subjectName text,
      templateName text not null,
      impressionCount integer not null,
      clickCount integer not null,
      createdAt text not null,
      unique (userId, promptText)
    );
CREATE TABLE weeklyRecap (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      startDate text not null,
      endDate text not null,
      content json_text not null,
      createdAt text not null, updatedAt text,
      unique (householdId, startDate)
    );
CREATE TABLE accessGrant (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      toEmail text not null,
      userGivingAccessId text not null references user (id) on delete cascade,
      tokenHash text not null unique,
      createdAt text not null,
      expiresAt text not null
    );
insert into "migration" values
('flags', 'flags'),
('images', 'images'),
('images', 'unclaimedUploads'),
('images', 'grantsOfSessions'),
('household', 'households and members'),
('household', 'who sent an invitation'),
('household', 'financial profiles'),
('household', 'profile pictures'),
('household', 'which households are samples'),
('auth', 'identity'),
('auth', 'support access'),
('auth', 'authenticators being set up'),
('auth', 'whether the sample was made'),
('auth', 'each sample by its owner'),
('onboarding', 'survey'),
('notifications', 'notifications'),
('notifications', 'centre'),
('businessEntities', 'businesses'),
('jobs', 'jobs'),
('answeredWrites', 'answeredWrites'),
('institutions', 'credentials'),
('institutions', 'disabledCredentials'),
('accounts', 'accounts'),
('accounts', 'milestones'),
('accounts', 'goals'),
('accounts', 'providers'),
('accounts', 'milestonesAreNews'),
('investments', 'holdings'),
('categories', 'categories'),
('categories', 'places without gaps'),
('merchants', 'merchants'),
('merchants', 'merchantSettings'),
('tags', 'tags'),
('transactions', 'transactions'),
('transactions', 'totals'),
('transactions', 'manualBalances'),
('transactions', 'reviewers'),
('transactions', 'chosenOwners'),
('transactions', 'searchTotals'),
('transactions', 'paydownLinks'),
('transactions', 'totalsOfDeletedAccounts'),
('transactions', 'spentTotals'),
('transactions', 'byBusiness'),
('refresh', 'refreshes'),
('linking', 'connectSessions'),
('connections', 'feedback'),
('appleCard', 'uploadedStatements'),
('support', 'support tickets'),
('goals', 'earlierGoals'),
('savingsGoals', 'savingsGoals'),
('creditReport', 'links, liabilities and statements'),
('creditReport', 'scores'),
('recurring', 'streams'),
('recurring', 'a first search'),
('debtPaydown', 'debtPaydown'),
('debtPaydown', 'sampleTerms'),
('rules', 'rules'),
('budget', 'budget'),
('reports', 'savedReports'),
('alerts', 'marks'),
('alerts', 'recall'),
('receipts', 'receipts'),
('reviews', 'review check-ins'),
('insights', 'insights'),
('assistant', 'assistant'),
('recap', 'recaps'),
('recap', 'when recaps changed'),
('advisors', 'access grants');
insert into "flag" values
('179846937725200001', 'yearly-review-prompt', 'off', null);
insert into "household" values
('179846937725200001', '179846937725200001', '006993f5-4a7c-4925-8cf1-cd6458a7582f', 'The Morgans', null, null, null, null, 'US', 1, 0, 0, '{"budgetSystem":"fixed_and_flex"}', '2026-12-28T14:49:37.253Z', 0);
insert into "user" values
('179846937725200002', '179846937725200001', '3b9dca98-f4d6-4363-b095-707d33bfdbfd', 'alex.179846937725200000@example.com', 'Alex Morgan', null, 'owner', 'UTC', null, null, 0, 0, 0, '{"aiAssistantOptedInAt":"2026-12-29T12:00:00.156Z"}', '2026-12-28T14:49:37.254Z', '{}', null),
('179846937993100000', '179846937725200001', '81574990-8b81-41b5-bfa1-b8beb84ad572', 'robin.179846937725200001@example.com', 'Robin Lee', null, 'member', null, null, null, 0, 0, 0, '{}', '2026-12-28T14:49:39.931Z', '{"relationshipToOwner":"partner"}', null);
insert into "householdInvite" values
('179846937923300000', '179846937725200001', 'robin.179846937725200001@example.com', 'partner', 0, '6f532d1af7f59b98854c66691039a244c1689ffd34e2c7e7e4d19e9125d62898', '2027-01-08T12:00:00.126Z', '2026-12-28T14:49:39.937Z', '2027-01-01T12:00:00.126Z', '179846937725200002');
insert into "signIn" values
('179846937725200001', '179846937725200002', 'scrypt$2$39ccf71bb7f837a540277ca635c63888$66ae30a612c9f6e025f405950a7cc8d7fced36f1b1f68731fb3365cf3c29efce$3', 0, 0, null, 0, null),
('179846937725200001', '179846937993100000', 'scrypt$32768$158b41c2bf3f686707a4f173a6e65b81$7666a4dee30b6c73fc15bc4938fa35252355dc55a77c45daf75d63191fe571d4$3', 0, 1, null, 0, null);
insert into "session" values
('179846937725200001', '179846937725200002', '179846937729700000', '795d318ba11bf3fb370fe9622b61284ee0fab60a959f8a9d3b0dc18e0b2c66d1', '2027-03-28T14:49:37.297Z'),
('179846937725200001', '179846937993100000', '179846938113100000', '6741db920defdc375233dc3348965339652f5f6c7c9493fb064ffd8e92f98f4b', '2027-03-28T14:49:41.131Z');
insert into "knownDevice" values
('179846937725200001', '179846937725200002', 'c2bc80c78982871dd6288bb98ba0ea5c1e81488964f398aba9f71dc1c4f30821'),
('179846937725200001', '179846937993100000', '80cf6f3ae838160bd6c181c1540845a921b0005627d0531891ebaf0832b65a9d');
insert into "attemptCount" values
('a095b049719b6dc36f19a0714391403e87f45c563610123e7d4447c4dfc85714', 1, '2026-12-28T15:49:40.496Z');
insert into "notification" values
('179846937852000000', '179846937725200001', '179846937725200002', 'WeeklySummary', 'Your weekly recap is ready', 'See how Dec 20–26 went, and what is due this week.', 'dashboard/weekly-recap', null, 0, null, 'null', 'week 2026-12-20', '2026-12-30T12:00:00.125Z', null, '2027-02-03T12:00:00.065Z', '2027-02-03T12:00:00.084Z', null),
('179846937874700000', '179846937725200001', '179846937725200002', 'BudgetOverspending', 'Home Improvement is over budget', '$239.61 of $9.00 spent in December.', 'budget-exceeded/179846937727300006', null, 0, null, 'null', 'overspent 2026-12-01 179846937727300006', '2026-12-31T12:00:00.078Z', null, '2027-02-03T12:00:00.065Z', '2027-02-03T12:00:00.084Z', null),
('179846937875200000', '179846937725200001', '179846937725200002', 'BudgetOverspending', 'Groceries is over budget', '$763.95 of $222.00 spent in December.', 'budget-exceeded/179846937727300012', null, 0, null, 'null', 'overspent 2026-12-01 179846937727300012', '2026-12-31T12:00:00.083Z', null, '2027-02-03T12:00:00.065Z', '2027-02-03T12:00:00.084Z', null),
('179846937875200001', '179846937725200001', '179846937725200002', 'BudgetOverspending', 'Restaurants is over budget', '$307.28 of $208.00 spent in December.', 'budget-exceeded/179846937727300013', null, 0, null, 'null', 'overspent 2026-12-01 179846937727300013', '2026-12-31T12:00:00.083Z', null, '2027-02-03T12:00:00.065Z', '2027-02-03T12:00:00.084Z', null),
('179846937875300000', '179846937725200001', '179846937725200002', 'BudgetOverspending', 'Taxis & Rides is over budget', '$12.76 of $7.00 spent in December.', 'budget-exceeded/179846937727300019', null, 0, null, 'null', 'overspent 2026-12-01 179846937727300019', '2026-12-31T12:00:00.084Z', null, '2027-02-03T12:00:00.065Z', '2027-02-03T12:00:00.084Z', null),
('179846937875400000', '179846937725200001', '179846937725200002', 'BudgetOverspending', 'Entertainment is over budget', '$125.22 of $125.00 spent in December.', 'budget-exceeded/179846937727300026', null, 0, null, 'null', 'overspent 2026-12-01 179846937727300026', '2026-12-31T12:00:00.085Z', null, '2027-02-03T12:00:00.065Z', '2027-02-03T12:00:00.084Z', null),
('179846937915400000', '179846937725200001', '179846937725200002', 'RecurringExpenses', 'Maple Court Apartments is due on January 2', '$1,450.00 is expected.', 'recurring', null, 0, null, 'null', 'due 2027-01-02 179846937837000001', '2027-01-01T12:00:00.047Z', null, '2027-02-03T12:00:00.065Z', '2027-02-03T12:00:00.084Z', null),
('179846938144400000', '179846937725200001', '179846937725200002', 'RecurringExpenses', 'Valley Power & Gas is due on January 6', 'About $108.60 is expected.', 'recurring', null, 0, null, 'null', 'due 2027-01-06 179846937837000002', '2027-01-03T12:00:00.077Z', null, '2027-02-03T12:00:00.065Z', '2027-02-03T12:00:00.084Z', null),
('179846938144400001', '179846937725200001', '179846937993100000', 'RecurringExpenses', 'Valley Power & Gas is due on January 6', 'About $108.60 is expected.', 'recurring', null, 0, null, 'null', 'due 2027-01-06 179846937837000002', '2027-01-03T12:00:00.077Z', null, null, null, null),
('179846938146200000', '179846937725200001', '179846937725200002', 'WeeklySummary', 'Your weekly recap is ready', 'See how Dec 27–Jan 2 went, and what is due this week.', 'dashboard/weekly-recap', null, 0, null, 'null', 'week 2026-12-27', '2027-01-03T12:00:00.095Z', null, '2027-02-03T12:00:00.065Z', '2027-02-03T12:00:00.084Z', null),
('179846938146200001', '179846937725200001', '179846937993100000', 'WeeklySummary', 'Your weekly recap is ready', 'See how Dec 27–Jan 2 went, and what is due this week.', 'dashboard/weekly-recap', null, 0, null, 'null', 'week 2026-12-27', '2027-01-03T12:00:00.095Z', null, null, null, null),
('179846938153900000', '179846937725200001', '179846937725200002', 'RecurringExpenses', 'Reelhouse is due on January 7', '$15.99 is expected.', 'recurring', null, 0, null, 'null', 'due 2027-01-07 179846937837000006', '2027-01-04T12:00:00.057Z', null, '2027-02-03T12:00:00.065Z', '2027-02-03T12:00:00.084Z', null),
('179846938153900001', '179846937725200001', '179846937993100000', 'RecurringExpenses', 'Reelhouse is due on January 7', '$15.99 is expected.', 'recurring', null, 0, null, 'null', 'due 2027-01-07 179846937837000006', '2027-01-04T12:00:00.057Z', null, null, null, null),
('179846938183200000', '179846937725200001', '179846937725200002', 'RecurringExpenses', 'Skylark Fiber is due on January 9', '$65.00 is expected.', 'recurring', null, 0, null, 'null', 'due 2027-01-09 179846937837000003', '2027-01-06T12:00:00.043Z', null, '2027-02-03T12:00:00.065Z', '2027-02-03T12:00:00.084Z', null),
('179846938183200001', '179846937725200001', '179846937993100000', 'RecurringExpenses', 'Skylark Fiber is due on January 9', '$65.00 is expected.', 'recurring', null, 0, null, 'null', 'due 2027-01-09 179846937837000003', '2027-01-06T12:00:00.043Z', null, null, null, null),
('179846938237000000', '179846937725200001', '179846937725200002', 'WeeklySummary', 'Your weekly recap is ready', 'See how Jan 3–9 went, and what is due this week.', 'dashboard/weekly-recap', null, 0, null, 'null', 'week 2027-01-03', '2027-01-10T12:00:00.093Z', null, '2027-02-03T12:00:00.065Z', '2027-02-03T12:00:00.084Z', null),
('179846938237000001', '179846937725200001', '179846937993100000', 'WeeklySummary', 'Your weekly recap is ready', 'See how Jan 3–9 went, and what is due this week.', 'dashboard/weekly-recap', null, 0, null, 'null', 'week 2027-01-03', '2027-01-10T12:00:00.093Z', null, null, null, null),
('179846938272300000', '179846937725200001', '179846937725200002', 'RecurringExpenses', 'Evergreen Mutual is due on January 16', '$118.40 is expected.', 'recurring', null, 0, null, 'null', 'due 2027-01-16 179846937837000004', '2027-01-13T12:00:00.041Z', null, '2027-02-03T12:00:00.065Z', '2027-02-03T12:00:00.084Z', null),
('179846938272400000', '179846937725200001', '179846937993100000', 'RecurringExpenses', 'Evergreen Mutual is due on January 16', '$118.40 is expected.', 'recurring', null, 0, null, 'null', 'due 2027-01-16 179846937837000004', '2027-01-13T12:00:00.041Z', null, null, null, null),
('179846938291400000', '179846937725200001', '179846937725200002', 'RecurringExpenses', 'Beacon Mobile is due on January 18', '$48.00 is expected.', 'recurring', null, 0, null, 'null', 'due 2027-01-18 179846937837000005', '2027-01-15T12:00:00.042Z', null, '2027-02-03T12:00:00.065Z', '2027-02-03T12:00:00.084Z', null),
('179846938291400001', '179846937725200001', '179846937993100000', 'RecurringExpenses', 'Beacon Mobile is due on January 18', '$48.00 is expected.', 'recurring', null, 0, null, 'null', 'due 2027-01-18 179846937837000005', '2027-01-15T12:00:00.042Z', null, null, null, null),
('179846938335100000', '179846937725200001', '179846937725200002', 'WeeklySummary', 'Your weekly recap is ready', 'See how Jan 10–16 went, and what is due this week.', 'dashboard/weekly-recap', null, 0, null, 'null', 'week 2027-01-10', '2027-01-17T12:00:00.080Z', null, '2027-02-03T12:00:00.065Z', '2027-02-03T12:00:00.084Z', null),
('179846938335100001', '179846937725200001', '179846937993100000', 'WeeklySummary', 'Your weekly recap is ready', 'See how Jan 10–16 went, and what is due this week.', 'dashboard/weekly-recap', null, 0, null, 'null', 'week 2027-01-10', '2027-01-17T12:00:00.080Z', null, null, null, null),
('179846938346500000', '179846937725200001', '179846937725200002', 'RecurringExpenses', 'Tunewell is due on January 21', '$10.99 is expected.', 'recurring', null, 0, null, 'null', 'due 2027-01-21 179846937837000007', '2027-01-18T12:00:00.046Z', null, '2027-02-03T12:00:00.065Z', '2027-02-03T12:00:00.084Z', null),
('179846938346500001', '179846937725200001', '179846937993100000', 'RecurringExpenses', 'Tunewell is due on January 21', '$10.99 is expected.', 'recurring', null, 0, null, 'null', 'due 2027-01-21 179846937837000007', '2027-01-18T12:00:00.046Z', null, null, null, null),
('179846938375500000', '179846937725200001', '179846937725200002', 'BudgetOverspending', 'Public Transit is over budget', '$7.03 of $4.00 spent in January.', 'budget-exceeded/179846937727300018', null, 0, null, 'null', 'overspent 2027-01-01 179846937727300018', '2027-01-20T12:00:00.029Z', null, '2027-02-03T12:00:00.065Z', '2027-02-03T12:00:00.084Z', null),
('179846938375500001', '179846937725200001', '179846937993100000', 'BudgetOverspending', 'Public Transit is over budget', '$7.03 of $4.00 spent in January.', 'budget-exceeded/179846937727300018', null, 0, null, 'null', 'overspent 2027-01-01 179846937727300018', '2027-01-20T12:00:00.029Z', null, null, null, null),
('179846938375500002', '179846937725200001', '179846937725200002', 'BudgetOverspending', 'Shopping is over budget', '$179.97 of $166.00 spent in January.', 'budget-exceeded/179846937727300021', null, 0, null, 'null', 'overspent 2027-01-01 179846937727300021', '2027-01-20T12:00:00.029Z', null, '2027-02-03T12:00:00.065Z', '2027-02-03T12:00:00.084Z', null),
('179846938375500003', '179846937725200001', '179846937993100000', 'BudgetOverspending', 'Shopping is over budget', '$179.97 of $166.00 spent in January.', 'budget-exceeded/179846937727300021', null, 0, null, 'null', 'overspent 2027-01-01 179846937727300021', '2027-01-20T12:00:00.029Z', null, null, null, null),
('179846938427300000', '179846937725200001', '179846937725200002', 'WeeklySummary', 'Your weekly recap is ready', 'See how Jan 17–23 went, and what is due this week.', 'dashboard/weekly-recap', null, 0, null, 'null', 'week 2027-01-17', '2027-01-24T12:00:00.047Z', null, '2027-02-03T12:00:00.065Z', '2027-02-03T12:00:00.084Z', null),
('179846938427300001', '179846937725200001', '179846937993100000', 'WeeklySummary', 'Your weekly recap is ready', 'See how Jan 17–23 went, and what is due this week.', 'dashboard/weekly-recap', null, 0, null, 'null', 'week 2027-01-17', '2027-01-24T12:00:00.047Z', null, null, null, null),
('179846938471500000', '179846937725200001', '179846937725200002', 'RecurringExpenses', 'Maple Court Apartments is due on February 2', '$1,450.00 is expected.', 'recurring', null, 0, null, 'null', 'due 2027-02-02 179846937837000001', '2027-01-30T12:00:00.023Z', null, '2027-02-03T12:00:00.065Z', '2027-02-03T12:00:00.084Z', null),
('179846938471500001', '179846937725200001', '179846937993100000', 'RecurringExpenses', 'Maple Court Apartments is due on February 2', '$1,450.00 is expected.', 'recurring', null, 0, null, 'null', 'due 2027-02-02 179846937837000001', '2027-01-30T12:00:00.023Z', null, null, null, null),
('179846938478800000', '179846937725200001', '179846937725200002', 'BudgetOverspending', 'Auto Maintenance is over budget', '$39.63 of $13.00 spent in January.', 'budget-exceeded/179846937727300017', null, 0, null, 'null', 'overspent 2027-01-01 179846937727300017', '2027-01-31T12:00:00.021Z', null, '2027-02-03T12:00:00.065Z', '2027-02-03T12:00:00.084Z', null),
('179846938478800001', '179846937725200001', '179846937993100000', 'BudgetOverspending', 'Auto Maintenance is over budget', '$39.63 of $13.00 spent in January.', 'budget-exceeded/179846937727300017', null, 0, null, 'null', 'overspent 2027-01-01 179846937727300017', '2027-01-31T12:00:00.021Z', null, null, null, null),
('179846938483800000', '179846937725200001', '179846937725200002', 'WeeklySummary', 'Your weekly recap is ready', 'See how Jan 24–30 went, and what is due this week.', 'dashboard/weekly-recap', null, 0, null, 'null', 'week 2027-01-24', '2027-01-31T12:00:00.071Z', null, '2027-02-03T12:00:00.065Z', '2027-02-03T12:00:00.084Z', null),
('179846938483800001', '179846937725200001', '179846937993100000', 'WeeklySummary', 'Your weekly recap is ready', 'See how Jan 24–30 went, and what is due this week.', 'dashboard/weekly-recap', null, 0, null, 'null', 'week 2027-01-24', '2027-01-31T12:00:00.071Z', null, null, null, null),
('179846938504000000', '179846937725200001', '179846937725200002', 'RecurringExpenses', 'Valley Power & Gas is due on February 6', 'About $108.60 is expected.', 'recurring', null, 0, null, 'null', 'due 2027-02-06 179846937837000002', '2027-02-03T12:00:00.013Z', null, '2027-02-03T12:00:00.065Z', '2027-02-03T12:00:00.084Z', null),
('179846938504000001', '179846937725200001', '179846937993100000', 'RecurringExpenses', 'Valley Power & Gas is due on February 6', 'About $108.60 is expected.', 'recurring', null, 0, null, 'null', 'due 2027-02-06 179846937837000002', '2027-02-03T12:00:00.013Z', null, null, null, null),
('179846938518000000', '179846937725200001', '179846937725200002', 'RecurringExpenses', 'Reelhouse is due on February 7', '$15.99 is expected.', 'recurring', null, 0, null, 'null', 'due 2027-02-07 179846937837000006', '2027-02-04T12:00:00.046Z', null, null, null, null),
('179846938518000001', '179846937725200001', '179846937993100000', 'RecurringExpenses', 'Reelhouse is due on February 7', '$15.99 is expected.', 'recurring', null, 0, null, 'null', 'due 2027-02-07 179846937837000006', '2027-02-04T12:00:00.046Z', null, null, null, null);
insert into "job" values
('images.forgetUnused 179846937725200001', '179846937725200001', null, 'images.forgetUnused', 'regular', 'null', '2027-02-05T13:00:00.009Z', 0),
('answeredWrites.forget 179846937725200001', '179846937725200001', null, 'answeredWrites.forget', 'regular', 'null', '2027-02-05T13:00:00.009Z', 0),
('linkedValues.valueMonthly 179846937725200001', '179846937725200001', null, 'linkedValues.valueMonthly', 'regular', 'null', '2027-02-06T12:00:00.411Z', 0),
('creditReport.deliverScores 179846937725200001', '179846937725200001', null, 'creditReport.deliverScores', 'regular', 'null', '2027-02-05T13:00:00.016Z', 0),
('alerts.hourly 179846937725200001', '179846937725200001', null, 'alerts.hourly', 'regular', 'null', '2027-02-05T13:00:00.046Z', 0),
('receipts.forgetUnstarted 179846937725200001', '179846937725200001', null, 'receipts.forgetUnstarted', 'regular', 'null', '2027-02-05T13:00:00.047Z', 0),
('recap.weeklySummary 179846937725200001', '179846937725200001', null, 'recap.weeklySummary', 'regular', 'null', '2027-02-05T13:00:00.049Z', 0);
insert into "credential" values
('179846937818100000', '179846937725200001', 'tidewell', 'PLAID', '179846937725200002', 0, '2026-12-29T12:00:00.396Z', null, null, null),
('179846938363900000', '179846937725200001', 'ospreyline', 'PLAID', '179846937725200002', 0, '2027-01-19T12:00:00.122Z', null, null, null);
insert into "account" values
('179846937819600000', '179846937725200001', 'Tidewell Checking', 'depository', 'checking', 1, 0, '179846937818100000', '9549', null, null, null, 0, null, 1, 0, 0, 0, 0, 0, 0, 0, null, null, null, null, null, null, null, null, '2026-12-29T12:00:00.411Z', '2026-12-29T12:00:00.411Z', null, 1, null, null),
('179846937823700024', '179846937725200001', 'Tidewell Savings', 'depository', 'savings', 1, 0, '179846937818100000', '4140', null, null, null, 1, null, 1, 0, 0, 0, 0, 0, 0, 0, null, null, null, null, null, null, null, null, '2026-12-29T12:00:00.452Z', '2026-12-29T12:00:00.452Z', null, 0, null, null),
('179846937823800009', '179846937725200001', 'Tidewell Credit Card', 'credit', 'credit_card', 0, 0, '179846937818100000', '6357', null, null, null, 2, null, 1, 0, 0, 0, 0, 0, 0, 0, null, 800000, null, 9300, 20.99, null, null, null, '2026-12-29T12:00:00.453Z', '2026-12-29T12:00:00.453Z', null, 0, null, null),
('179846938125900000', '179846937725200001', 'Wallet', 'depository', 'cash', 1, 1, null, null, null, null, null, 3, null, 1, 0, 0, 0, 0, 0, 0, 0, null, null, null, null, null, null, null, null, '2027-01-30T12:00:00.053Z', '2027-01-02T12:00:00.111Z', null, 0, null, null),
('179846938147700000', '179846937725200001', 'Family Loan', 'loan', 'student', 0, 1, null, null, null, null, null, 4, null, 1, 0, 0, 0, 0, 0, 0, 0, null, null, null, null, null, null, null, null, '2027-01-31T12:00:00.134Z', '2027-01-03T12:00:00.110Z', null, 0, null, null),
('179846938286500000', '179846937725200001', 'Our Car', 'vehicle', 'car', 1, 1, null, null, null, null, null, 5, null, 1, 0, 0, 0, 0, 0, 0, 0, null, null, null, null, null, null, '2027-01-24', '2027-01-27T12:00:00.071Z', '2027-01-14T12:00:00.092Z', '2027-01-14T12:00:00.092Z', null, 0, null, null),
('179846938364000000', '179846937725200001', 'Ospreyline Credit Card', 'credit', 'credit_card', 0, 0, '179846938363900000', '2742', null, null, null, 6, null, 1, 0, 0, 0, 0, 0, 0, 0, null, 800000, null, null, 20.99, null, null, null, '2027-01-19T12:00:00.123Z', '2027-01-19T12:00:00.123Z', null, 0, null, null);
insert into "balanceHistory" values
('179846937819600000', '179846937725200001', '2026-09-29', '2026-12-29', '[81509,81509,345589,200589,170589,164766,164766,152697,144247,136078,129578,129578,129578,125285,125285,125285,383848,371508,367742,362942,362942,284235,284235,284235,284235,284235,284235,279251,279251,279251,276012,276012,276012,529985,384985,354985,353719,353719,341027,341027,336450,329474,329474,329474,329167,329167,329167,592883,579510,569474,548696,548696,438264,431847,431412,430591,430591,430591,428930,428930,428930,428517,425355,689435,544435,514435,514435,514435,506615,506615,494093,487593,480510,479318,479318,479318,479318,739100,719938,719938,714686,708900,616804,616804,615092,615092,614365,614365,614365,614365,614365,613107]'),
('179846937823700024', '179846937725200001', '2026-09-29', '2026-12-29', '[624473,624473,624473,624473,654473,654473,654473,654473,654473,654473,654473,654473,654473,654473,654473,654473,654473,654473,654473,654473,654473,654473,654473,654473,654473,654473,654473,654473,654473,657844,657844,657844,657844,657844,657844,687844,687844,687844,687844,687844,687844,687844,687844,687844,687844,687844,687844,687844,687844,687844,687844,687844,687844,687844,687844,687844,687844,687844,687844,687844,690209,690209,690209,690209,690209,720209,720209,720209,720209,720209,720209,720209,720209,720209,720209,720209,720209,720209,720209,720209,720209,720209,720209,720209,720209,720209,720209,720209,720209,720209,723410,723410]'),
('179846937823800009', '179846937725200001', '2026-09-29', '2026-12-29', '[-78357,-78707,-79122,-79886,-80287,-82534,-86849,-90252,-93253,-93672,-94817,-99265,-103019,-104128,-116892,-117951,-119464,-119877,-122246,-137537,-138504,-59797,-64795,-73370,-74799,-86351,-92643,-101806,-103220,-107262,-107983,-108921,-110432,-111561,-112022,-116725,-117067,-117467,-124344,-132630,-137403,-138942,-143987,-144750,-146424,-148834,-150291,-152498,-156416,-159875,-160467,-161624,-54305,-56568,-59444,-59870,-65851,-67718,-68155,-69856,-74872,-78619,-80119,-88690,-93063,-100710,-101878,-117118,-117952,-120875,-131113,-132389,-145024,-149899,-150470,-152513,-156772,-158460,-168030,-168473,-171253,-171583,-100773,-109698,-113746,-117194,-120189,-120806,-124432,-125546,-127271,-132228]'),
('179846938286500000', '179846937725200001', '2027-01-14', '2027-01-14', '[900000]'),
('179846938364000000', '179846937725200001', '2026-10-19', '2027-01-19', '[-58001,-5038,-7329,-7856,-11261,-11993,-12604,-14172,-14654,-17047,-17604,-20952,-25714,-29131,-35913,-44607,-45387,-48200,-50792,-70976,-72234,-73506,-75131,-78532,-78880,-84401,-84802,-87697,-91999,-93500,-93812,-94260,-69659,-71190,-75542,-84811,-86237,-94391,-94889,-96168,-98568,-99071,-99859,-100972,-101389,-106823,-110989,-114233,-119383,-126241,-136023,-139155,-147776,-148258,-156276,-158974,-166055,-167095,-172857,-173260,-185711,-190911,-97550,-99383,-103383,-108316,-108939,-113839,-114806,-119080,-124017,-126575,-139884,-144460,-145163,-153085,-155969,-157978,-161698,-168312,-171083,-174581,-174886,-179106,-183848,-185886,-198611,-203790,-204368,-205000,-209133,-210907,-213555]'),
('179846938125900000', '179846937725200001', '2027-01-01', '2027-01-30', '[30000,26568,26568,26568,26568,26568,26568,26568,26568,26568,26568,26568,26568,26568,26568,26568,26568,26568,26568,26568,26568,23371,23371,23371,23371,23371,23371,23371,23371,19408]'),
('179846938147700000', '179846937725200001', '2027-01-03', '2027-01-31', '[-400000,-400000,-400000,-400000,-400000,-400000,-400000,-400000,-400000,-400000,-400000,-400000,-400000,-387000,-387000,-387000,-387000,-387000,-387000,-387000,-387000,-387000,-387000,-387000,-387000,-387000,-387000,-387000,-383300]');
insert into "categoryGroup" values
('179846937725500000', '179846937725200001', 'Income', 'income', 1, null, null, 0, '2026-12-28T14:49:37.255Z', '2026-12-28T14:49:37.255Z'),
('179846937725500001', '179846937725200001', 'Housing', 'expense', 1, null, null, 0, '2026-12-28T14:49:37.255Z', '2026-12-28T14:49:37.255Z'),
('179846937725500002', '179846937725200001', 'Bills & Utilities', 'expense', 2, null, null, 0, '2026-12-28T14:49:37.255Z', '2026-12-28T14:49:37.255Z'),
('179846937725500003', '179846937725200001', 'Food & Dining', 'expense', 3, null, null, 0, '2026-12-28T14:49:37.255Z', '2026-12-28T14:49:37.255Z'),
('179846937725500004', '179846937725200001', 'Transportation', 'expense', 4, null, null, 0, '2026-12-28T14:49:37.255Z', '2026-12-28T14:49:37.255Z'),
('179846937725500005', '179846937725200001', 'Shopping', 'expense', 5, null, null, 0, '2026-12-28T14:49:37.255Z', '2026-12-28T14:49:37.255Z'),
('179846937725500006', '179846937725200001', 'Lifestyle', 'expense', 6, null, null, 0, '2026-12-28T14:49:37.255Z', '2026-12-28T14:49:37.255Z'),
('179846937725500007', '179846937725200001', 'Health', 'expense', 7, null, null, 0, '2026-12-28T14:49:37.255Z', '2026-12-28T14:49:37.255Z'),
('179846937725500008', '179846937725200001', 'Family & Education', 'expense', 8, null, null, 0, '2026-12-28T14:49:37.255Z', '2026-12-28T14:49:37.255Z'),
('179846937725500009', '179846937725200001', 'Giving', 'expense', 9, null, null, 0, '2026-12-28T14:49:37.255Z', '2026-12-28T14:49:37.255Z'),
('179846937725500010', '179846937725200001', 'Financial', 'expense', 10, null, null, 0, '2026-12-28T14:49:37.255Z', '2026-12-28T14:49:37.255Z'),
('179846937725500011', '179846937725200001', 'Business', 'expense', 11, null, null, 0, '2026-12-28T14:49:37.255Z', '2026-12-28T14:49:37.255Z'),
('179846937725500012', '179846937725200001', 'Other', 'expense', 12, null, null, 0, '2026-12-28T14:49:37.255Z', '2026-12-28T14:49:37.255Z'),
('179846937725500013', '179846937725200001', 'Transfers', 'transfer', 1, null, null, 0, '2026-12-28T14:49:37.255Z', '2026-12-28T14:49:37.255Z');
insert into "category" values
('179846937727300000', '179846937725200001', '179846937725500000', 'Paychecks', '💵', 0, 'paychecks', null, 0, 0, '2026-12-28T14:49:37.255Z', '2026-12-28T14:49:37.255Z'),
('179846937727300001', '179846937725200001', '179846937725500000', 'Interest', '💸', 1, 'interest', null, 0, 0, '2026-12-28T14:49:37.255Z', '2026-12-28T14:49:37.255Z'),
('179846937727300002', '179846937725200001', '179846937725500000', 'Business Income', '💼', 2, 'business_income', null, 0, 0, '2026-12-28T14:49:37.255Z', '2026-12-28T14:49:37.255Z'),
('179846937727300003', '179846937725200001', '179846937725500000', 'Other Income', '💰', 3, 'other_income', null, 0, 0, '2026-12-28T14:49:37.255Z', '2026-12-28T14:49:37.255Z'),
('179846937727300004', '179846937725200001', '179846937725500001', 'Mortgage', '🏠', 0, 'mortgage', 'fixed', 0, 0, '2026-12-28T14:49:37.255Z', '2026-12-28T14:49:37.255Z'),
('179846937727300005', '179846937725200001', '179846937725500001', 'Rent', '🔑', 1, 'rent', 'fixed', 0, 0, '2026-12-28T14:49:37.255Z', '2026-12-28T14:49:37.255Z'),
('179846937727300006', '179846937725200001', '179846937725500001', 'Home Improvement', '🔨', 2, 'home_improvement', 'non_monthly', 0, 0, '2026-12-28T14:49:37.255Z', '2026-12-28T14:49:37.255Z'),
('179846937727300007', '179846937725200001', '179846937725500002', 'Gas & Electric', '⚡', 0, 'gas_and_electric', 'fixed', 0, 0, '2026-12-28T14:49:37.255Z', '2026-12-28T14:49:37.255Z'),
('179846937727300008', '179846937725200001', '179846937725500002', 'Water', '💧', 1, 'water', 'fixed', 0, 0, '2026-12-28T14:49:37.255Z', '2026-12-28T14:49:37.255Z'),
('179846937727300009', '179846937725200001', '179846937725500002', 'Internet', '🌐', 2, 'internet', 'fixed', 0, 0, '2026-12-28T14:49:37.255Z', '2026-12-28T14:49:37.255Z'),
('179846937727300010', '179846937725200001', '179846937725500002', 'Phone', '📱', 3, 'phone', 'fixed', 0, 1, '2026-12-28T14:49:37.255Z', '2027-01-21T12:00:00.097Z'),
('179846937727300011', '179846937725200001', '179846937725500002', 'Subscriptions', '📺', 4, 'subscriptions', 'fixed', 0, 0, '2026-12-28T14:49:37.255Z', '2026-12-28T14:49:37.255Z'),
('179846937727300012', '179846937725200001', '179846937725500003', 'Groceries', '🍏', 0, 'groceries', 'flexible', 0, 0, '2026-12-28T14:49:37.255Z', '2026-12-28T14:49:37.255Z'),
('179846937727300013', '179846937725200001', '179846937725500003', 'Restaurants', '🍜', 1, 'restaurants', 'flexible', 0, 0, '2026-12-28T14:49:37.255Z', '2026-12-28T14:49:37.255Z'),
('179846937727300014', '179846937725200001', '179846937725500003', 'Coffee Shops', '☕', 2, 'coffee_shops', 'flexible', 0, 0, '2026-12-28T14:49:37.255Z', '2026-12-28T14:49:37.255Z'),
('179846937727300015', '179846937725200001', '179846937725500004', 'Auto Payment', '🚗', 0, 'auto_payment', 'fixed', 0, 0, '2026-12-28T14:49:37.255Z', '2026-12-28T14:49:37.255Z'),
('179846937727300016', '179846937725200001', '179846937725500004', 'Fuel', '⛽', 1, 'fuel', 'flexible', 0, 0, '2026-12-28T14:49:37.255Z', '2026-12-28T14:49:37.255Z'),
('179846937727300017', '179846937725200001', '179846937725500004', 'Auto Maintenance', '🔧', 2, 'auto_maintenance', 'non_monthly', 0, 0, '2026-12-28T14:49:37.255Z', '2026-12-28T14:49:37.255Z'),
('179846937727300018', '179846937725200001', '179846937725500004', 'Public Transit', '🚃', 3, 'public_transit', 'flexible', 0, 0, '2026-12-28T14:49:37.255Z', '2026-12-28T14:49:37.255Z'),
('179846937727300019', '179846937725200001', '179846937725500004', 'Taxis & Rides', '🚕', 4, 'taxi', 'flexible', 0, 0, '2026-12-28T14:49:37.255Z', '2026-12-28T14:49:37.255Z'),
('179846937727300020', '179846937725200001', '179846937725500004', 'Parking & Tolls', '🚧', 5, 'parking', 'flexible', 0, 0, '2026-12-28T14:49:37.255Z', '2026-12-28T14:49:37.255Z'),
('179846937727300021', '179846937725200001', '179846937725500005', 'Shopping', '🛍️', 0, 'shopping', 'flexible', 0, 0, '2026-12-28T14:49:37.255Z', '2026-12-28T14:49:37.255Z'),
('179846937727300022', '179846937725200001', '179846937725500005', 'Clothing', '👕', 1, 'clothing', 'flexible', 0, 0, '2026-12-28T14:49:37.255Z', '2027-01-17T12:00:00.134Z'),
('179846937727300023', '179846937725200001', '179846937725500005', 'Household Supplies', '🧺', 2, 'household_supplies', 'flexible', 0, 0, '2026-12-28T14:49:37.255Z', '2026-12-28T14:49:37.255Z'),
('179846937727300024', '179846937725200001', '179846937725500005', 'Electronics', '🎧', 3, 'electronics', 'non_monthly', 0, 0, '2026-12-28T14:49:37.255Z', '2026-12-28T14:49:37.255Z'),
('179846937727300025', '179846937725200001', '179846937725500006', 'Travel', '🏝️', 0, 'travel', 'non_monthly', 0, 0, '2026-12-28T14:49:37.255Z', '2026-12-28T14:49:37.255Z'),
('179846937727300026', '179846937725200001', '179846937725500006', 'Entertainment', '🎬', 1, 'entertainment', 'flexible', 0, 0, '2026-12-28T14:49:37.255Z', '2027-01-18T12:00:00.084Z'),
('179846937727300027', '179846937725200001', '179846937725500006', 'Personal Care', '💇', 2, 'personal_care', 'flexible', 0, 0, '2026-12-28T14:49:37.255Z', '2026-12-28T14:49:37.255Z'),
('179846937727300028', '179846937725200001', '179846937725500006', 'Pets', '🐶', 3, 'pets', 'flexible', 0, 0, '2026-12-28T14:49:37.255Z', '2026-12-28T14:49:37.255Z'),
('179846937727300029', '179846937725200001', '179846937725500007', 'Medical', '💊', 0, 'medical', 'flexible', 0, 0, '2026-12-28T14:49:37.255Z', '2026-12-28T14:49:37.255Z'),
('179846937727300030', '179846937725200001', '179846937725500007', 'Dentist', '🦷', 1, 'dentist', 'non_monthly', 0, 0, '2026-12-28T14:49:37.255Z', '2026-12-28T14:49:37.255Z'),
('179846937727300031', '179846937725200001', '179846937725500007', 'Fitness', '💪', 2, 'fitness', 'fixed', 0, 0, '2026-12-28T14:49:37.255Z', '2026-12-28T14:49:37.255Z'),
('179846937727300032', '179846937725200001', '179846937725500008', 'Child Care', '🧸', 0, 'child_care', 'fixed', 0, 0, '2026-12-28T14:49:37.255Z', '2026-12-28T14:49:37.255Z'),
('179846937727300033', '179846937725200001', '179846937725500008', 'Child Activities', '⚽', 1, 'child_activities', 'flexible', 0, 0, '2026-12-28T14:49:37.255Z', '2026-12-28T14:49:37.255Z'),
('179846937727300034', '179846937725200001', '179846937725500008', 'Education', '🎓', 2, 'education', 'non_monthly', 0, 0, '2026-12-28T14:49:37.255Z', '2026-12-28T14:49:37.255Z'),
('179846937727300035', '179846937725200001', '179846937725500009', 'Gifts', '🎁', 0, 'gifts', 'non_monthly', 0, 0, '2026-12-28T14:49:37.255Z', '2026-12-28T14:49:37.255Z'),
('179846937727300036', '179846937725200001', '179846937725500009', 'Charity', '💛', 1, 'charity', 'flexible', 0, 0, '2026-12-28T14:49:37.255Z', '2026-12-28T14:49:37.255Z'),
('179846937727300037', '179846937725200001', '179846937725500010', 'Insurance', '☂️', 0, 'insurance', 'fixed', 0, 0, '2026-12-28T14:49:37.255Z', '2026-12-28T14:49:37.255Z'),
('179846937727300038', '179846937725200001', '179846937725500010', 'Loan Repayment', '🧾', 1, 'loan_repayment', 'fixed', 0, 0, '2026-12-28T14:49:37.255Z', '2027-01-06T12:00:00.092Z'),
('179846937727300039', '179846937725200001', '179846937725500010', 'Fees', '🏦', 2, 'fees', 'flexible', 0, 0, '2026-12-28T14:49:37.255Z', '2026-12-28T14:49:37.255Z'),
('179846937727300040', '179846937725200001', '179846937725500010', 'Taxes', '🏛️', 3, 'taxes', 'non_monthly', 0, 0, '2026-12-28T14:49:37.255Z', '2026-12-28T14:49:37.255Z'),
('179846937727300041', '179846937725200001', '179846937725500010', 'Cash & ATM', '🏧', 4, 'cash_and_atm', 'flexible', 0, 0, '2026-12-28T14:49:37.255Z', '2026-12-28T14:49:37.255Z'),
('179846937727300042', '179846937725200001', '179846937725500011', 'Software & Services', '💻', 0, 'business_software', 'fixed', 0, 0, '2026-12-28T14:49:37.255Z', '2026-12-28T14:49:37.255Z'),
('179846937727300043', '179846937725200001', '179846937725500011', 'Office Supplies', '📎', 1, 'office_supplies', 'flexible', 0, 0, '2026-12-28T14:49:37.255Z', '2026-12-28T14:49:37.255Z'),
('179846937727300044', '179846937725200001', '179846937725500011', 'Advertising', '📣', 2, 'advertising', 'flexible', 0, 0, '2026-12-28T14:49:37.255Z', '2026-12-28T14:49:37.255Z'),
('179846937727300045', '179846937725200001', '179846937725500012', 'Miscellaneous', '🧩', 0, 'miscellaneous', 'fixed', 0, 0, '2026-12-28T14:49:37.255Z', '2027-01-10T12:00:00.177Z'),
('179846937727300046', '179846937725200001', '179846937725500012', 'Uncategorized', '❓', 1, 'uncategorized', 'flexible', 0, 0, '2026-12-28T14:49:37.255Z', '2026-12-28T14:49:37.255Z'),
('179846937727300047', '179846937725200001', '179846937725500013', 'Transfer', '🔁', 0, 'transfer', null, 0, 0, '2026-12-28T14:49:37.255Z', '2026-12-28T14:49:37.255Z'),
('179846937727300048', '179846937725200001', '179846937725500013', 'Credit Card Payment', '💳', 1, 'credit_card_payment', null, 0, 0, '2026-12-28T14:49:37.255Z', '2026-12-28T14:49:37.255Z'),
('179846937727300049', '179846937725200001', '179846937725500013', 'Balance Adjustments', '⚖️', 2, 'balance_adjustments', null, 0, 0, '2026-12-28T14:49:37.255Z', '2026-12-28T14:49:37.255Z');
insert into "merchant" values
('179846937820800000', '179846937725200001', 'Lakeside Family Clinic', 'lakeside family clinic', '2026-12-29T12:00:00.423Z', null, null),
('179846937820900001', '179846937725200001', 'Larkspur Studio Payroll', 'larkspur studio payroll', '2026-12-29T12:00:00.424Z', null, null),
('179846937820900003', '179846937725200001', 'Maple Court Apartments', 'maple court apartments', '2026-12-29T12:00:00.424Z', null, null),
('179846937821000001', '179846937725200001', 'Transfer to Savings', 'transfer to savings', '2026-12-29T12:00:00.425Z', null, null),
('179846937821000003', '179846937725200001', 'Orpheum Cinema', 'orpheum cinema', '2026-12-29T12:00:00.425Z', null, null),
('179846937821000005', '179846937725200001', 'Valley Power & Gas', 'valley power & gas', '2026-12-29T12:00:00.425Z', null, null),
('179846937821000007', '179846937725200001', 'Northbound Outfitters', 'northbound outfitters', '2026-12-29T12:00:00.425Z', null, null),
('179846937821100000', '179846937725200001', 'Skylark Fiber', 'skylark fiber', '2026-12-29T12:00:00.426Z', null, null),
('179846937821100002', '179846937725200001', 'Roadrunner Gas', 'roadrunner gas', '2026-12-29T12:00:00.426Z', null, null),
('179846937821100005', '179846937725200001', 'Summit Fuel', 'summit fuel', '2026-12-29T12:00:00.426Z', null, null),
('179846937821100007', '179846937725200001', 'Evergreen Mutual', 'evergreen mutual', '2026-12-29T12:00:00.426Z', null, null),
('179846937822700000', '179846937725200001', 'Little Wren Coffee', 'little wren coffee', '2026-12-29T12:00:00.442Z', null, null),
('179846937822700002', '179846937725200001', 'Bulk Barrel', 'bulk barrel', '2026-12-29T12:00:00.442Z', null, null),
('179846937822700004', '179846937725200001', 'Beacon Mobile', 'beacon mobile', '2026-12-29T12:00:00.442Z', null, null),
('179846937822700006', '179846937725200001', 'Card Payment', 'card payment', '2026-12-29T12:00:00.442Z', null, null),
('179846937822700008', '179846937725200001', 'Harvest & Pine', 'harvest & pine', '2026-12-29T12:00:00.442Z', null, null),
('179846937822800000', '179846937725200001', 'Lotus & Lime', 'lotus & lime', '2026-12-29T12:00:00.443Z', null, null),
('179846937822800008', '179846937725200001', 'Ember Pizza', 'ember pizza', '2026-12-29T12:00:00.443Z', null, null),
('179846937822800011', '179846937725200001', 'Third Rail Roasters', 'third rail roasters', '2026-12-29T12:00:00.443Z', null, null),
('179846937822800013', '179846937725200001', 'Downtown Parking', 'downtown parking', '2026-12-29T12:00:00.443Z', null, null),
('179846937822800016', '179846937725200001', 'Metro Valley Transit', 'metro valley transit', '2026-12-29T12:00:00.443Z', null, null),
('179846937822900000', '179846937725200001', 'Thread & Timber', 'thread & timber', '2026-12-29T12:00:00.444Z', null, null),
('179846937822900003', '179846937725200001', 'Greenleaf Market', 'greenleaf market', '2026-12-29T12:00:00.444Z', null, null),
('179846937822900008', '179846937725200001', 'Café Solana', 'café solana', '2026-12-29T12:00:00.444Z', null, null),
('179846937823700000', '179846937725200001', 'Bellwood Pharmacy', 'bellwood pharmacy', '2026-12-29T12:00:00.452Z', null, null),
('179846937823700017', '179846937725200001', 'Fernhill Garden Center', 'fernhill garden center', '2026-12-29T12:00:00.452Z', null, null),
('179846937823700020', '179846937725200001', 'Juniper Diner', 'juniper diner', '2026-12-29T12:00:00.452Z', null, null),
('179846937823800001', '179846937725200001', 'Transfer from Checking', 'transfer from checking', '2026-12-29T12:00:00.453Z', null, null),
('179846937823800003', '179846937725200001', 'Savings Interest', 'savings interest', '2026-12-29T12:00:00.453Z', null, null),
('179846937823900006', '179846937725200001', 'Taquería Paloma', 'taquería paloma', '2026-12-29T12:00:00.454Z', null, null),
('179846937824000000', '179846937725200001', 'Reelhouse', 'reelhouse', '2026-12-29T12:00:00.455Z', null, null),
('179846937824800001', '179846937725200001', 'Zipline Rides', 'zipline rides', '2026-12-29T12:00:00.463Z', null, null),
('179846937824800005', '179846937725200001', 'Saffron House', 'saffron house', '2026-12-29T12:00:00.463Z', null, null),
('179846937824800009', '179846937725200001', 'Parcel & Post', 'parcel & post', '2026-12-29T12:00:00.463Z', null, null),
('179846937824900000', '179846937725200001', 'Gus''s Garage', 'gus''s garage', '2026-12-29T12:00:00.464Z', null, null),
('179846937824900004', '179846937725200001', 'Tunewell', 'tunewell', '2026-12-29T12:00:00.464Z', null, null),
('179846937824900027', '179846937725200001', 'Nori Asian Grocer', 'nori asian grocer', '2026-12-29T12:00:00.464Z', null, null),
('179846937825600008', '179846937725200001', 'Hollis Hardware', 'hollis hardware', '2026-12-29T12:00:00.471Z', null, null),
('179846937825700017', '179846937725200001', 'Shop 20', 'shop 20', '2026-12-29T12:00:00.472Z', null, null),
('179846937825800001', '179846937725200001', 'Wag & Whisker', 'wag & whisker', '2026-12-29T12:00:00.473Z', null, null),
('179846937825800005', '179846937725200001', 'Foxglove Books', 'foxglove books', '2026-12-29T12:00:00.473Z', null, null),
('179846938132400001', '179846937725200001', 'Bakery', 'bakery', '2027-01-02T12:00:00.177Z', null, null),
('179846938319500001', '179846937725200001', 'Family', 'family', '2027-01-16T12:00:00.097Z', null, null),
('179846938364300000', '179846937725200001', 'Fringe Hair Studio', 'fringe hair studio', '2027-01-19T12:00:00.126Z', null, null),
('179846938364300009', '179846937725200001', 'Lucky Pin Lanes', 'lucky pin lanes', '2027-01-19T12:00:00.126Z', null, null),
('179846938364800017', '179846937725200001', 'Riverside Playhouse', 'riverside playhouse', '2027-01-19T12:00:00.131Z', null, null),
('179846938364900000', '179846937725200001', 'Maple Street Vet', 'maple street vet', '2027-01-19T12:00:00.132Z', null, null),
('179846938364900007', '179846937725200001', 'Circuit Corner', 'circuit corner', '2027-01-19T12:00:00.132Z', null, null),
('179846938407900001', '179846937725200001', 'Market Hall', 'market hall', '2027-01-22T12:00:00.106Z', null, null);
insert into "tag" values
('179846937727500000', '179846937725200001', 'Tax', '#0090ff', 0),
('179846937727500001', '179846937725200001', 'Reimburse', '#30a46c', 1),
('179846937727500002', '179846937725200001', 'Vacation', '#e07a35', 2),
('179846937727500003', '179846937725200001', 'Subscription', '#8e4ec6', 3);
insert into "transaction" values
('179846937725200001', '2026-09-29', '179846937820900000', 0, 0, '179846937819600000', -3353, '179846937820800000', '179846937727300029', 'POS DEBIT LAKESIDE FAMILY CLINIC #270 MAPLETON OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-09-29', '179846937823900001', 0, 0, '179846937823800009', -4877, '179846937822700002', '179846937727300012', 'BULK BARREL #904 MAPLETON OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-09-30', '179846937823900002', 0, 0, '179846937823800009', -350, '179846937822800016', '179846937727300018', 'METRO VALLEY TRANSIT #122 MAPLETON OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-10-01', '179846937820900002', 0, 0, '179846937819600000', 264080, '179846937820900001', '179846937727300000', 'ACH LARKSPUR STUDIO PAYROLL 752917', null, 0, 0, 1, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-10-01', '179846937823900003', 0, 0, '179846937823800009', -415, '179846937822700000', '179846937727300014', 'LITTLE WREN COFFEE #503 FAIRVIEW OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-10-02', '179846937821000000', 0, 0, '179846937819600000', -145000, '179846937820900003', '179846937727300005', 'ACH MAPLE COURT APARTMENTS 101736', null, 0, 0, 1, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-10-02', '179846937823900004', 0, 0, '179846937823800009', -764, '179846937822700000', '179846937727300014', 'LITTLE WREN COFFEE #290 MAPLETON OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-10-03', '179846937821000002', 0, 0, '179846937819600000', -30000, '179846937821000001', '179846937727300047', 'ACH TRANSFER TO SAVINGS 117242', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-10-03', '179846937823800002', 0, 0, '179846937823700024', 30000, '179846937823800001', '179846937727300047', 'ACH TRANSFER FROM CHECKING 742519', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-10-03', '179846937823900005', 0, 0, '179846937823800009', -401, '179846937822900008', '179846937727300014', 'CAFE SOLANA #761 FAIRVIEW OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-10-04', '179846937821000004', 0, 0, '179846937819600000', -5823, '179846937821000003', '179846937727300026', 'POS DEBIT ORPHEUM CINEMA #545 FAIRVIEW OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-10-04', '179846937823900007', 0, 0, '179846937823800009', -2247, '179846937823900006', '179846937727300013', 'TAQUERIA PALOMA #564 FAIRVIEW OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-10-05', '179846937823900008', 0, 0, '179846937823800009', -4315, '179846937823700020', '179846937727300013', 'JUNIPER DINER #190 FAIRVIEW OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-10-06', '179846937821000006', 0, 0, '179846937819600000', -12069, '179846937821000005', '179846937727300007', 'ACH VALLEY POWER & GAS 196403', null, 0, 0, 1, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-10-06', '179846937823900009', 0, 0, '179846937823800009', -3403, '179846937821100005', '179846937727300016', 'SUMMIT FUEL #666 FAIRVIEW OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-10-07', '179846937821000008', 0, 0, '179846937819600000', -8450, '179846937821000007', '179846937727300022', 'POS DEBIT NORTHBOUND OUTFITTERS #512 FAIRVIEW OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-10-07', '179846937824800000', 0, 0, '179846937823800009', -1599, '179846937824000000', '179846937727300011', 'REELHOUSE 114288', null, 0, 0, 1, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-10-07', '179846937824800002', 0, 0, '179846937823800009', -1402, '179846937824800001', '179846937727300019', 'ZIPLINE RIDES #395 FAIRVIEW OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-10-08', '179846937821000009', 0, 0, '179846937819600000', -8169, '179846937821000003', '179846937727300026', 'POS DEBIT ORPHEUM CINEMA #259 FAIRVIEW OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-10-08', '179846937824800003', 0, 0, '179846937823800009', -419, '179846937822700000', '179846937727300014', 'LITTLE WREN COFFEE #459 CEDAR FALLS OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-10-09', '179846937821100001', 0, 0, '179846937819600000', -6500, '179846937821100000', '179846937727300009', 'ACH SKYLARK FIBER 393543', null, 0, 0, 1, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-10-09', '179846937824800004', 0, 0, '179846937823800009', -1145, '179846937822800011', '179846937727300014', 'THIRD RAIL ROASTERS #763 FAIRVIEW OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-10-10', '179846937824800006', 0, 0, '179846937823800009', -4448, '179846937824800005', '179846937727300013', 'SAFFRON HOUSE #152 MAPLETON OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-10-11', '179846937824800007', 0, 0, '179846937823800009', -3754, '179846937821100002', '179846937727300016', 'ROADRUNNER GAS #856 CEDAR FALLS OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-10-12', '179846937821100003', 0, 0, '179846937819600000', -4293, '179846937821100002', '179846937727300016', 'POS DEBIT ROADRUNNER GAS #188 FAIRVIEW OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-10-12', '179846937824800008', 0, 0, '179846937823800009', -1109, '179846937822800013', '179846937727300020', 'DOWNTOWN PARKING #683 MAPLETON OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-10-13', '179846937824800010', 0, 0, '179846937823800009', -12764, '179846937824800009', '179846937727300021', 'PARCEL & POST #321 FAIRVIEW OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-10-14', '179846937824800011', 0, 0, '179846937823800009', -1059, '179846937822700000', '179846937727300014', 'LITTLE WREN COFFEE #105 MAPLETON OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-10-15', '179846937821100004', 0, 0, '179846937819600000', 264080, '179846937820900001', '179846937727300000', 'ACH LARKSPUR STUDIO PAYROLL 529990', null, 0, 0, 1, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-10-15', '179846937821100006', 0, 0, '179846937819600000', -5517, '179846937821100005', '179846937727300016', 'POS DEBIT SUMMIT FUEL #359 CEDAR FALLS OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-10-15', '179846937824800012', 0, 0, '179846937823800009', -1513, '179846937822800000', '179846937727300013', 'LOTUS & LIME #149 MAPLETON OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-10-16', '179846937822600000', 0, 0, '179846937819600000', -11840, '179846937821100007', '179846937727300037', 'ACH EVERGREEN MUTUAL 833074', null, 0, 0, 1, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-10-16', '179846937822700001', 0, 0, '179846937819600000', -500, '179846937822700000', '179846937727300014', 'POS DEBIT LITTLE WREN COFFEE #984 CEDAR FALLS OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-10-16', '179846937824800013', 0, 0, '179846937823800009', -413, '179846937822900008', '179846937727300014', 'CAFE SOLANA #254 MAPLETON OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-10-17', '179846937822700003', 0, 0, '179846937819600000', -3766, '179846937822700002', '179846937727300023', 'POS DEBIT BULK BARREL #400 CEDAR FALLS OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-10-17', '179846937824800014', 0, 0, '179846937823800009', -2369, '179846937824800009', '179846937727300021', 'PARCEL & POST #268 FAIRVIEW OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-10-18', '179846937822700005', 0, 0, '179846937819600000', -4800, '179846937822700004', '179846937727300043', 'ACH BEACON MOBILE 796799', null, 0, 0, 1, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-10-18', '179846937824900001', 0, 0, '179846937823800009', -15291, '179846937824900000', '179846937727300017', 'GUSS GARAGE #299 FAIRVIEW OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-10-19', '179846937824900002', 0, 0, '179846937823800009', -967, '179846937822700000', '179846937727300014', 'LITTLE WREN COFFEE #927 FAIRVIEW OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-10-19', '179846938364200000', 0, 0, '179846938364000000', -1063, '179846937822700000', '179846937727300014', 'LITTLE WREN COFFEE #130 FAIRVIEW OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-10-20', '179846937822700007', 0, 0, '179846937819600000', -78707, '179846937822700006', '179846937727300048', 'ACH CARD PAYMENT 913813', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-10-20', '179846937824900003', 0, 0, '179846937823800009', 78707, '179846937822700006', '179846937727300048', 'CARD PAYMENT 913813', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-10-20', '179846938364300001', 0, 0, '179846938364000000', -3975, '179846938364300000', '179846937727300027', 'FRINGE HAIR STUDIO #630 CEDAR FALLS OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-10-20', '179846938364300002', 0, 0, '179846938364000000', 56938, '179846937822700006', '179846937727300048', 'CARD PAYMENT 671124', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-10-21', '179846937824900005', 0, 0, '179846937823800009', -1099, '179846937824900004', '179846937727300011', 'TUNEWELL 325092', null, 0, 0, 1, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-10-21', '179846937824900006', 0, 0, '179846937823800009', -3899, '179846937824800009', '179846937727300021', 'PARCEL & POST #348 MAPLETON OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-10-21', '179846938364300003', 0, 0, '179846938364000000', -1099, '179846937824900004', '179846937727300011', 'TUNEWELL 402764', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-10-21', '179846938364300004', 0, 0, '179846938364000000', -1192, '179846937822900008', '179846937727300014', 'CAFE SOLANA #789 MAPLETON OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-10-22', '179846937824900007', 0, 0, '179846937823800009', -8575, '179846937823700020', '179846937727300013', 'JUNIPER DINER #539 MAPLETON OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-10-22', '179846938364300005', 0, 0, '179846938364000000', -527, '179846937822800016', '179846937727300018', 'METRO VALLEY TRANSIT #990 MAPLETON OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-10-23', '179846937824900008', 0, 0, '179846937823800009', -1429, '179846937822800013', '179846937727300020', 'DOWNTOWN PARKING #155 CEDAR FALLS OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-10-23', '179846938364300006', 0, 0, '179846938364000000', -3405, '179846937821100005', '179846937727300016', 'SUMMIT FUEL #776 FAIRVIEW OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-10-24', '179846937824900009', 0, 0, '179846937823800009', -11552, '179846937824800009', '179846937727300021', 'PARCEL & POST #943 CEDAR FALLS OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-10-24', '179846938364300007', 0, 0, '179846938364000000', -732, '179846937822800011', '179846937727300014', 'THIRD RAIL ROASTERS #656 MAPLETON OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-10-25', '179846937824900010', 0, 0, '179846937823800009', -6292, '179846937823700017', '179846937727300006', 'FERNHILL GARDEN CENTER #947 MAPLETON OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-10-25', '179846938364300008', 0, 0, '179846938364000000', -611, '179846937822900008', '179846937727300014', 'CAFE SOLANA #604 FAIRVIEW OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-10-26', '179846937822700009', 0, 0, '179846937819600000', -4984, '179846937822700008', '179846937727300012', 'POS DEBIT HARVEST & PINE #829 FAIRVIEW OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-10-26', '179846937824900011', 0, 0, '179846937823800009', -9163, '179846937822900003', '179846937727300012', 'GREENLEAF MARKET #777 CEDAR FALLS OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-10-26', '179846938364400000', 0, 0, '179846938364000000', -1568, '179846938364300009', '179846937727300026', 'LUCKY PIN LANES #992 FAIRVIEW OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-10-27', '179846937824900012', 0, 0, '179846937823800009', -1414, '179846937821000003', '179846937727300026', 'ORPHEUM CINEMA #156 MAPLETON OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-10-27', '179846938364400001', 0, 0, '179846938364000000', -482, '179846937822700000', '179846937727300014', 'LITTLE WREN COFFEE #975 FAIRVIEW OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-10-28', '179846937823800004', 0, 0, '179846937823700024', 3371, '179846937823800003', '179846937727300001', 'ACH SAVINGS INTEREST 399958', null, 0, 0, 1, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-10-28', '179846937824900013', 0, 0, '179846937823800009', -4042, '179846937822700008', '179846937727300012', 'HARVEST & PINE #345 FAIRVIEW OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-10-28', '179846938364600000', 0, 0, '179846938364000000', -2393, '179846937823900006', '179846937727300013', 'TAQUERIA PALOMA #900 CEDAR FALLS OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-10-29', '179846937822800001', 0, 0, '179846937819600000', -3239, '179846937822800000', '179846937727300013', 'POS DEBIT LOTUS & LIME #444 MAPLETON OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-10-29', '179846937824900014', 0, 0, '179846937823800009', -721, '179846937822900008', '179846937727300014', 'CAFE SOLANA #951 FAIRVIEW OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-10-29', '179846938364700000', 0, 0, '179846938364000000', -557, '179846937822700000', '179846937727300014', 'LITTLE WREN COFFEE #779 CEDAR FALLS OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-10-30', '179846937824900015', 0, 0, '179846937823800009', -938, '179846937822700000', '179846937727300014', 'LITTLE WREN COFFEE #728 MAPLETON OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-10-30', '179846938364700001', 0, 0, '179846938364000000', -3348, '179846937823900006', '179846937727300013', 'TAQUERIA PALOMA #912 CEDAR FALLS OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-10-31', '179846937824900016', 0, 0, '179846937823800009', -1511, '179846937823900006', '179846937727300013', 'TAQUERIA PALOMA #656 CEDAR FALLS OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-10-31', '179846938364700002', 0, 0, '179846938364000000', -4762, '179846937822700008', '179846937727300012', 'HARVEST & PINE #650 CEDAR FALLS OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-11-01', '179846937822800002', 0, 0, '179846937819600000', 264080, '179846937820900001', '179846937727300000', 'ACH LARKSPUR STUDIO PAYROLL 343075', null, 0, 0, 1, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-11-01', '179846937822800003', 0, 0, '179846937819600000', -10107, '179846937821000007', '179846937727300022', 'POS DEBIT NORTHBOUND OUTFITTERS #320 CEDAR FALLS OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-11-01', '179846937824900017', 0, 0, '179846937823800009', -1129, '179846937822800011', '179846937727300014', 'THIRD RAIL ROASTERS #288 MAPLETON OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-11-01', '179846938364700003', 0, 0, '179846938364000000', -3417, '179846938364900000', '179846937727300021', 'MARLOW DEPARTMENT STORE #360 CEDAR FALLS OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-11-02', '179846937822800004', 0, 0, '179846937819600000', -145000, '179846937820900003', '179846937727300005', 'ACH MAPLE COURT APARTMENTS 879819', null, 0, 0, 1, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-11-02', '179846937824900018', 0, 0, '179846937823800009', -461, '179846937822700000', '179846937727300014', 'LITTLE WREN COFFEE #908 FAIRVIEW OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-11-02', '179846938364700004', 0, 0, '179846938364000000', -6782, '179846937825800001', '179846937727300028', 'WAG & WHISKER #709 FAIRVIEW OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-11-03', '179846937822800005', 0, 0, '179846937819600000', -30000, '179846937821000001', '179846937727300047', 'ACH TRANSFER TO SAVINGS 886253', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-11-03', '179846937823800005', 0, 0, '179846937823700024', 30000, '179846937823800001', '179846937727300047', 'ACH TRANSFER FROM CHECKING 745572', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-11-03', '179846937824900019', 0, 0, '179846937823800009', -4703, '179846937821100005', '179846937727300016', 'SUMMIT FUEL #624 FAIRVIEW OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-11-03', '179846938364700005', 0, 0, '179846938364000000', -8694, '179846937824800009', '179846937727300021', 'PARCEL & POST #607 MAPLETON OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-11-04', '179846937822800006', 0, 0, '179846937819600000', -1266, '179846937822700000', '179846937727300014', 'POS DEBIT LITTLE WREN COFFEE #556 FAIRVIEW OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-11-04', '179846937824900020', 0, 0, '179846937823800009', -342, '179846937822800016', '179846937727300018', 'METRO VALLEY TRANSIT #759 FAIRVIEW OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-11-04', '179846938364700006', 0, 0, '179846938364000000', -780, '179846937822900008', '179846937727300014', 'CAFE SOLANA #351 CEDAR FALLS OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-11-05', '179846937824900021', 0, 0, '179846937823800009', -400, '179846937822700000', '179846937727300014', 'LITTLE WREN COFFEE #173 FAIRVIEW OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-11-05', '179846938364700007', 0, 0, '179846938364000000', -2813, '179846937824900027', '179846937727300012', 'NORI ASIAN GROCER #482 FAIRVIEW OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-11-06', '179846937822800007', 0, 0, '179846937819600000', -12692, '179846937821000005', '179846937727300007', 'ACH VALLEY POWER & GAS 790475', null, 0, 0, 1, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-11-06', '179846937824900022', 0, 0, '179846937823800009', -6877, '179846937822700002', '179846937727300023', 'BULK BARREL #790 FAIRVIEW OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-11-06', '179846938364700008', 0, 0, '179846938364000000', -2592, '179846937822700008', '179846937727300012', 'HARVEST & PINE #990 CEDAR FALLS OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-11-07', '179846937824900023', 0, 0, '179846937823800009', -1599, '179846937824000000', '179846937727300011', 'REELHOUSE 552450', null, 0, 0, 1, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-11-07', '179846937824900024', 0, 0, '179846937823800009', -6687, '179846937822700002', '179846937727300023', 'BULK BARREL #811 MAPLETON OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-11-07', '179846938364700009', 0, 0, '179846938364000000', -1599, '179846937824000000', '179846937727300011', 'REELHOUSE 447250', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-11-07', '179846938364700010', 0, 0, '179846938364000000', -18585, '179846937822900003', '179846937727300012', 'GREENLEAF MARKET #439 CEDAR FALLS OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-11-08', '179846937822800009', 0, 0, '179846937819600000', -4577, '179846937822800008', '179846937727300013', 'POS DEBIT EMBER PIZZA #961 FAIRVIEW OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-11-08', '179846937824900025', 0, 0, '179846937823800009', -4773, '179846937821100005', '179846937727300016', 'SUMMIT FUEL #744 MAPLETON OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-11-08', '179846938364700011', 0, 0, '179846938364000000', -1258, '179846937824800009', '179846937727300023', 'PARCEL & POST #779 FAIRVIEW OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-11-09', '179846937822800010', 0, 0, '179846937819600000', -6500, '179846937821100000', '179846937727300009', 'ACH SKYLARK FIBER 684309', null, 0, 0, 1, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-11-09', '179846937822800012', 0, 0, '179846937819600000', -476, '179846937822800011', '179846937727300014', 'POS DEBIT THIRD RAIL ROASTERS #233 CEDAR FALLS OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-11-09', '179846937824900026', 0, 0, '179846937823800009', -1539, '179846937822800013', '179846937727300020', 'DOWNTOWN PARKING #656 CEDAR FALLS OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-11-09', '179846938364700012', 0, 0, '179846938364000000', -1272, '179846937822700002', '179846937727300023', 'BULK BARREL #492 MAPLETON OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-11-10', '179846937824900028', 0, 0, '179846937823800009', -5045, '179846937824900027', '179846937727300012', 'NORI ASIAN GROCER #752 CEDAR FALLS OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-11-10', '179846938364700013', 0, 0, '179846938364000000', -1625, '179846937822800000', '179846937727300013', 'LOTUS & LIME #720 FAIRVIEW OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-11-11', '179846937824900029', 0, 0, '179846937823800009', -763, '179846937822700000', '179846937727300014', 'LITTLE WREN COFFEE #873 CEDAR FALLS OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-11-11', '179846938364700014', 0, 0, '179846938364000000', -3401, '179846937821100005', '179846937727300016', 'SUMMIT FUEL #665 MAPLETON OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-11-12', '179846937822800014', 0, 0, '179846937819600000', -307, '179846937822800013', '179846937727300020', 'POS DEBIT DOWNTOWN PARKING #547 MAPLETON OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-11-12', '179846937825000000', 0, 0, '179846937823800009', -1674, '179846937821000003', '179846937727300026', 'ORPHEUM CINEMA #997 CEDAR FALLS OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-11-12', '179846938364700015', 0, 0, '179846938364000000', -348, '179846937822800016', '179846937727300018', 'METRO VALLEY TRANSIT #597 CEDAR FALLS OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-11-13', '179846937825000001', 0, 0, '179846937823800009', -2410, '179846937822700002', '179846937727300012', 'BULK BARREL #647 FAIRVIEW OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-11-13', '179846938364700016', 0, 0, '179846938364000000', -5521, '179846937821100005', '179846937727300016', 'SUMMIT FUEL #116 MAPLETON OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-11-14', '179846937825000002', 0, 0, '179846937823800009', -1457, '179846937824800009', '179846937727300021', 'PARCEL & POST #327 MAPLETON OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-11-14', '179846938364700017', 0, 0, '179846938364000000', -401, '179846937822800011', '179846937727300014', 'THIRD RAIL ROASTERS #637 CEDAR FALLS OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-11-15', '179846937822800015', 0, 0, '179846937819600000', 264080, '179846937820900001', '179846937727300000', 'ACH LARKSPUR STUDIO PAYROLL 711016', null, 0, 0, 1, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-11-15', '179846937822800017', 0, 0, '179846937819600000', -364, '179846937822800016', '179846937727300018', 'POS DEBIT METRO VALLEY TRANSIT #708 MAPLETON OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-11-15', '179846937825000003', 0, 0, '179846937823800009', -2207, '179846937822800008', '179846937727300013', 'EMBER PIZZA #553 MAPLETON OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-11-15', '179846938364700018', 0, 0, '179846938364000000', -2895, '179846937822700002', '179846937727300023', 'BULK BARREL #587 FAIRVIEW OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-11-16', '179846937822800018', 0, 0, '179846937819600000', -11840, '179846937821100007', '179846937727300037', 'ACH EVERGREEN MUTUAL 582707', null, 0, 0, 1, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-11-16', '179846937822800019', 0, 0, '179846937819600000', -1533, '179846937821000003', '179846937727300026', 'POS DEBIT ORPHEUM CINEMA #287 CEDAR FALLS OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-11-16', '179846937825000004', 0, 0, '179846937823800009', -3918, '179846937822800000', '179846937727300013', 'LOTUS & LIME #740 MAPLETON OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-11-16', '179846938364700019', 0, 0, '179846938364000000', -4302, '179846937825800001', '179846937727300028', 'WAG & WHISKER #353 FAIRVIEW OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-11-17', '179846937822900001', 0, 0, '179846937819600000', -10036, '179846937822900000', '179846937727300022', 'POS DEBIT THREAD & TIMBER #482 CEDAR FALLS OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-11-17', '179846937825000005', 0, 0, '179846937823800009', -3459, '179846937821100005', '179846937727300016', 'SUMMIT FUEL #816 FAIRVIEW OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-11-17', '179846938364700020', 0, 0, '179846938364000000', -1501, '179846937823900006', '179846937727300013', 'TAQUERIA PALOMA #660 CEDAR FALLS OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-11-18', '179846937822900002', 0, 0, '179846937819600000', -4800, '179846937822700004', '179846937727300043', 'ACH BEACON MOBILE 259292', null, 0, 0, 1, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-11-18', '179846937822900004', 0, 0, '179846937819600000', -15978, '179846937822900003', '179846937727300012', 'POS DEBIT GREENLEAF MARKET #887 MAPLETON OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-11-18', '179846937825000006', 0, 0, '179846937823800009', -592, '179846937822700000', '179846937727300014', 'LITTLE WREN COFFEE #670 CEDAR FALLS OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-11-18', '179846938364700021', 0, 0, '179846938364000000', -312, '179846937822800016', '179846937727300018', 'METRO VALLEY TRANSIT #750 MAPLETON OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-11-19', '179846937825000007', 0, 0, '179846937823800009', -1157, '179846937822900008', '179846937727300014', 'CAFE SOLANA #356 FAIRVIEW OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-11-19', '179846938364700022', 0, 0, '179846938364000000', -448, '179846937822800011', '179846937727300014', 'THIRD RAIL ROASTERS #732 CEDAR FALLS OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-11-20', '179846937822900005', 0, 0, '179846937819600000', -110432, '179846937822700006', '179846937727300048', 'ACH CARD PAYMENT 172236', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-11-20', '179846937825000008', 0, 0, '179846937823800009', -3113, '179846937822700002', '179846937727300023', 'BULK BARREL #940 CEDAR FALLS OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-11-20', '179846937825000009', 0, 0, '179846937823800009', 110432, '179846937822700006', '179846937727300048', 'CARD PAYMENT 172236', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-11-20', '179846938364700023', 0, 0, '179846938364000000', -1113, '179846937822800016', '179846937727300018', 'METRO VALLEY TRANSIT #810 FAIRVIEW OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-11-20', '179846938364700024', 0, 0, '179846938364000000', 25714, '179846937822700006', '179846937727300048', 'CARD PAYMENT 288064', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-11-21', '179846937822900006', 0, 0, '179846937819600000', -6417, '179846937821000003', '179846937727300026', 'POS DEBIT ORPHEUM CINEMA #213 MAPLETON OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-11-21', '179846937825000010', 0, 0, '179846937823800009', -1099, '179846937824900004', '179846937727300011', 'TUNEWELL 727562', null, 0, 0, 1, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-11-21', '179846937825000011', 0, 0, '179846937823800009', -1164, '179846937824800009', '179846937727300021', 'PARCEL & POST #258 CEDAR FALLS OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-11-21', '179846938364700025', 0, 0, '179846938364000000', -1099, '179846937824900004', '179846937727300011', 'TUNEWELL 612523', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-11-21', '179846938364800000', 0, 0, '179846938364000000', -432, '179846937822800011', '179846937727300014', 'THIRD RAIL ROASTERS #992 FAIRVIEW OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-11-22', '179846937822900007', 0, 0, '179846937819600000', -435, '179846937822800011', '179846937727300014', 'POS DEBIT THIRD RAIL ROASTERS #829 FAIRVIEW OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-11-22', '179846937825000012', 0, 0, '179846937823800009', -2876, '179846937822900003', '179846937727300012', 'GREENLEAF MARKET #719 MAPLETON OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-11-22', '179846938364800001', 0, 0, '179846938364000000', -4352, '179846937822900000', '179846937727300022', 'THREAD & TIMBER #423 CEDAR FALLS OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-11-23', '179846937822900009', 0, 0, '179846937819600000', -821, '179846937822900008', '179846937727300014', 'POS DEBIT CAFE SOLANA #972 CEDAR FALLS OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-11-23', '179846937825600000', 0, 0, '179846937823800009', -426, '179846937822900008', '179846937727300014', 'CAFE SOLANA #943 CEDAR FALLS OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-11-23', '179846938364800002', 0, 0, '179846938364000000', -9269, '179846937825800005', '179846937727300021', 'FOXGLOVE BOOKS #491 MAPLETON OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-11-24', '179846937825600001', 0, 0, '179846937823800009', -5981, '179846937822700002', '179846937727300023', 'BULK BARREL #922 CEDAR FALLS OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-11-24', '179846938364800003', 0, 0, '179846938364000000', -1426, '179846937823700017', '179846937727300006', 'FERNHILL GARDEN CENTER #794 CEDAR FALLS OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-11-25', '179846937825600002', 0, 0, '179846937823800009', -1867, '179846937823900006', '179846937727300013', 'TAQUERIA PALOMA #197 CEDAR FALLS OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-11-25', '179846938364800004', 0, 0, '179846938364000000', -8154, '179846937822700008', '179846937727300012', 'HARVEST & PINE #636 CEDAR FALLS OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-11-26', '179846937822900010', 0, 0, '179846937819600000', -1661, '179846937822800013', '179846937727300020', 'POS DEBIT DOWNTOWN PARKING #713 CEDAR FALLS OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-11-26', '179846937825600003', 0, 0, '179846937823800009', -437, '179846937822700000', '179846937727300014', 'LITTLE WREN COFFEE #459 CEDAR FALLS OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-11-26', '179846938364800005', 0, 0, '179846938364000000', -498, '179846937822800016', '179846937727300018', 'METRO VALLEY TRANSIT #740 FAIRVIEW OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-11-27', '179846937825600004', 0, 0, '179846937823800009', -1701, '179846937823900006', '179846937727300013', 'TAQUERIA PALOMA #321 CEDAR FALLS OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-11-27', '179846938364800006', 0, 0, '179846938364000000', -1279, '179846937822900008', '179846937727300014', 'CAFE SOLANA #201 MAPLETON OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-11-28', '179846937823800006', 0, 0, '179846937823700024', 2365, '179846937823800003', '179846937727300001', 'ACH SAVINGS INTEREST 481827', null, 0, 0, 1, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-11-28', '179846937825600005', 0, 0, '179846937823800009', -5016, '179846937823700017', '179846937727300006', 'FERNHILL GARDEN CENTER #322 FAIRVIEW OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-11-28', '179846938364800007', 0, 0, '179846938364000000', -2400, '179846937822900003', '179846937727300012', 'GREENLEAF MARKET #673 MAPLETON OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-11-29', '179846937823600000', 0, 0, '179846937819600000', -413, '179846937822700000', '179846937727300014', 'POS DEBIT LITTLE WREN COFFEE #443 FAIRVIEW OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-11-29', '179846937825600006', 0, 0, '179846937823800009', -3747, '179846937821100005', '179846937727300016', 'SUMMIT FUEL #721 MAPLETON OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-11-29', '179846938364800008', 0, 0, '179846938364000000', -503, '179846937822700000', '179846937727300014', 'LITTLE WREN COFFEE #587 MAPLETON OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-11-30', '179846937823700001', 0, 0, '179846937819600000', -3162, '179846937823700000', '179846937727300029', 'POS DEBIT BELLWOOD PHARMACY #675 MAPLETON OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-11-30', '179846937825600007', 0, 0, '179846937823800009', -1500, '179846937823900006', '179846937727300013', 'TAQUERIA PALOMA #854 CEDAR FALLS OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-11-30', '179846938364800009', 0, 0, '179846938364000000', -788, '179846937822900008', '179846937727300014', 'CAFE SOLANA #373 CEDAR FALLS OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-12-01', '179846937823700002', 0, 0, '179846937819600000', 264080, '179846937820900001', '179846937727300000', 'ACH LARKSPUR STUDIO PAYROLL 431001', null, 0, 0, 1, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-12-01', '179846937825600009', 0, 0, '179846937823800009', -8571, '179846937825600008', '179846937727300006', 'HOLLIS HARDWARE #649 FAIRVIEW OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-12-01', '179846938364800010', 0, 0, '179846938364000000', -1113, '179846937822700000', '179846937727300014', 'LITTLE WREN COFFEE #976 MAPLETON OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-12-02', '179846937823700003', 0, 0, '179846937819600000', -145000, '179846937820900003', '179846937727300005', 'ACH MAPLE COURT APARTMENTS 356990', null, 0, 0, 1, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-12-02', '179846937825600010', 0, 0, '179846937823800009', -4373, '179846937821100005', '179846937727300016', 'SUMMIT FUEL #242 CEDAR FALLS OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-12-02', '179846938364800011', 0, 0, '179846938364000000', -417, '179846937822800016', '179846937727300018', 'METRO VALLEY TRANSIT #621 FAIRVIEW OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-12-03', '179846937823700004', 0, 0, '179846937819600000', -30000, '179846937821000001', '179846937727300047', 'ACH TRANSFER TO SAVINGS 724706', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-12-03', '179846937823800007', 0, 0, '179846937823700024', 30000, '179846937823800001', '179846937727300047', 'ACH TRANSFER FROM CHECKING 563040', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-12-03', '179846937825600011', 0, 0, '179846937823800009', -7647, '179846937821000003', '179846937727300026', 'ORPHEUM CINEMA #651 MAPLETON OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-12-03', '179846938364800012', 0, 0, '179846938364000000', -5434, '179846937821100005', '179846937727300016', 'SUMMIT FUEL #613 CEDAR FALLS OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-12-04', '179846937825600012', 0, 0, '179846937823800009', -1168, '179846937824800009', '179846937727300021', 'PARCEL & POST #783 MAPLETON OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-12-04', '179846938364800013', 0, 0, '179846938364000000', -4166, '179846937821100002', '179846937727300016', 'ROADRUNNER GAS #407 FAIRVIEW OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-12-05', '179846937825600013', 0, 0, '179846937823800009', -15240, '179846937822700008', '179846937727300012', 'HARVEST & PINE #865 MAPLETON OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-12-05', '179846938364800014', 0, 0, '179846938364000000', -3244, '179846937824800001', '179846937727300019', 'ZIPLINE RIDES #925 CEDAR FALLS OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-12-06', '179846937823700005', 0, 0, '179846937819600000', -7820, '179846937821000005', '179846937727300007', 'ACH VALLEY POWER & GAS 812851', null, 0, 0, 1, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-12-06', '179846937825600014', 0, 0, '179846937823800009', -834, '179846937822700000', '179846937727300014', 'LITTLE WREN COFFEE #672 FAIRVIEW OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-12-06', '179846938364800015', 0, 0, '179846938364000000', -5150, '179846937823900006', '179846937727300013', 'TAQUERIA PALOMA #690 CEDAR FALLS OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-12-07', '179846937825600015', 0, 0, '179846937823800009', -1599, '179846937824000000', '179846937727300011', 'REELHOUSE 262095', null, 0, 0, 1, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-12-07', '179846937825700000', 0, 0, '179846937823800009', -1324, '179846937822700002', '179846937727300023', 'BULK BARREL #248 MAPLETON OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-12-07', '179846938364800016', 0, 0, '179846938364000000', -1599, '179846937824000000', '179846937727300011', 'REELHOUSE 187469', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-12-07', '179846938364800018', 0, 0, '179846938364000000', -5259, '179846938364800017', '179846937727300026', 'RIVERSIDE PLAYHOUSE #989 FAIRVIEW OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-12-08', '179846937823700006', 0, 0, '179846937819600000', -12522, '179846937822900003', '179846937727300012', 'POS DEBIT GREENLEAF MARKET #824 MAPLETON OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-12-08', '179846937825700001', 0, 0, '179846937823800009', -10238, '179846937822700008', '179846937727300012', 'HARVEST & PINE #419 FAIRVIEW OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-12-08', '179846938364800019', 0, 0, '179846938364000000', -9782, '179846937822900003', '179846937727300012', 'GREENLEAF MARKET #995 MAPLETON OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-12-09', '179846937823700007', 0, 0, '179846937819600000', -6500, '179846937821100000', '179846937727300009', 'ACH SKYLARK FIBER 932061', null, 0, 0, 1, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-12-09', '179846937825700002', 0, 0, '179846937823800009', -1276, '179846937824800001', '179846937727300019', 'ZIPLINE RIDES #384 MAPLETON OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-12-09', '179846938364800020', 0, 0, '179846938364000000', -3132, '179846937822800008', '179846937727300013', 'EMBER PIZZA #275 FAIRVIEW OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-12-10', '179846937823700008', 0, 0, '179846937819600000', -7083, '179846937822700002', '179846937727300023', 'POS DEBIT BULK BARREL #622 MAPLETON OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-12-10', '179846937825700003', 0, 0, '179846937823800009', -12635, '179846937822700002', '179846937727300012', 'BULK BARREL #754 FAIRVIEW OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-12-10', '179846938364800021', 0, 0, '179846938364000000', -8621, '179846937825700017', '179846937727300035', 'POPPY FLOWERS #245 CEDAR FALLS OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-12-11', '179846937823700009', 0, 0, '179846937819600000', -1192, '179846937822800013', '179846937727300020', 'POS DEBIT DOWNTOWN PARKING #710 FAIRVIEW OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-12-11', '179846937825700004', 0, 0, '179846937823800009', -4875, '179846937821000003', '179846937727300026', 'ORPHEUM CINEMA #910 CEDAR FALLS OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-12-11', '179846938364800022', 0, 0, '179846938364000000', -482, '179846937822900008', '179846937727300014', 'CAFE SOLANA #392 FAIRVIEW OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-12-12', '179846937825700005', 0, 0, '179846937823800009', -571, '179846937822800011', '179846937727300014', 'THIRD RAIL ROASTERS #687 MAPLETON OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-12-12', '179846938364800023', 0, 0, '179846938364000000', -8018, '179846938364300000', '179846937727300027', 'FRINGE HAIR STUDIO #352 CEDAR FALLS OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-12-13', '179846937825700006', 0, 0, '179846937823800009', -2043, '179846937822700002', '179846937727300023', 'BULK BARREL #239 CEDAR FALLS OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-12-13', '179846938364800024', 0, 0, '179846938364000000', -2698, '179846937823900006', '179846937727300013', 'TAQUERIA PALOMA #705 CEDAR FALLS OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-12-14', '179846937825700007', 0, 0, '179846937823800009', -4259, '179846937822700008', '179846937727300012', 'HARVEST & PINE #441 FAIRVIEW OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-12-14', '179846938364800025', 0, 0, '179846938364000000', -7081, '179846937822700002', '179846937727300023', 'BULK BARREL #128 MAPLETON OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-12-15', '179846937823700010', 0, 0, '179846937819600000', 264080, '179846937820900001', '179846937727300000', 'ACH LARKSPUR STUDIO PAYROLL 463717', null, 0, 0, 1, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-12-15', '179846937823700011', 0, 0, '179846937819600000', -4298, '179846937822800008', '179846937727300013', 'POS DEBIT EMBER PIZZA #360 CEDAR FALLS OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-12-15', '179846937825700008', 0, 0, '179846937823800009', -1688, '179846937825600008', '179846937727300006', 'HOLLIS HARDWARE #676 FAIRVIEW OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-12-15', '179846938364800026', 0, 0, '179846938364000000', -1040, '179846937822700000', '179846937727300014', 'LITTLE WREN COFFEE #413 FAIRVIEW OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-12-16', '179846937823700012', 0, 0, '179846937819600000', -11840, '179846937821100007', '179846937727300037', 'ACH EVERGREEN MUTUAL 945327', null, 0, 0, 1, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-12-16', '179846937823700013', 0, 0, '179846937819600000', -7322, '179846937822800000', '179846937727300013', 'POS DEBIT LOTUS & LIME #271 FAIRVIEW OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-12-16', '179846937825700009', 0, 0, '179846937823800009', -9570, '179846937823900006', '179846937727300013', 'TAQUERIA PALOMA #951 MAPLETON OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-12-16', '179846938364800027', 0, 0, '179846938364000000', -5762, '179846937822700008', '179846937727300012', 'HARVEST & PINE #348 FAIRVIEW OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-12-17', '179846937825700010', 0, 0, '179846937823800009', -443, '179846937822700000', '179846937727300014', 'LITTLE WREN COFFEE #313 FAIRVIEW OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-12-17', '179846938364800028', 0, 0, '179846938364000000', -403, '179846937822800016', '179846937727300018', 'METRO VALLEY TRANSIT #128 MAPLETON OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-12-18', '179846937823700014', 0, 0, '179846937819600000', -4800, '179846937822700004', '179846937727300043', 'ACH BEACON MOBILE 555458', null, 0, 0, 1, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-12-18', '179846937823700015', 0, 0, '179846937819600000', -452, '179846937822700000', '179846937727300014', 'POS DEBIT LITTLE WREN COFFEE #258 FAIRVIEW OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-12-18', '179846937825700011', 0, 0, '179846937823800009', -2780, '179846937822900003', '179846937727300012', 'GREENLEAF MARKET #369 FAIRVIEW OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-12-18', '179846938364800029', 0, 0, '179846938364000000', -12451, '179846937825800005', '179846937727300021', 'FOXGLOVE BOOKS #775 FAIRVIEW OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-12-19', '179846937823700016', 0, 0, '179846937819600000', -5786, '179846937822900003', '179846937727300012', 'POS DEBIT GREENLEAF MARKET #460 CEDAR FALLS OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-12-19', '179846937825700012', 0, 0, '179846937823800009', -330, '179846937822800016', '179846937727300018', 'METRO VALLEY TRANSIT #176 FAIRVIEW OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-12-19', '179846938364800030', 0, 0, '179846938364000000', -5200, '179846937822900003', '179846937727300012', 'GREENLEAF MARKET #687 FAIRVIEW OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-12-20', '179846937823700018', 0, 0, '179846937819600000', -11977, '179846937823700017', '179846937727300006', 'POS DEBIT FERNHILL GARDEN CENTER #925 CEDAR FALLS OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-12-20', '179846937823700019', 0, 0, '179846937819600000', -80119, '179846937822700006', '179846937727300048', 'ACH CARD PAYMENT 414649', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-12-20', '179846937825700013', 0, 0, '179846937823800009', -9309, '179846937822900003', '179846937727300012', 'GREENLEAF MARKET #687 MAPLETON OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-12-20', '179846937825700014', 0, 0, '179846937823800009', 80119, '179846937822700006', '179846937727300048', 'CARD PAYMENT 414649', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-12-20', '179846938364800031', 0, 0, '179846938364000000', -6498, '179846937822700008', '179846937727300012', 'HARVEST & PINE #154 MAPLETON OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-12-20', '179846938364800032', 0, 0, '179846938364000000', 99859, '179846937822700006', '179846937727300048', 'CARD PAYMENT 763584', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-12-21', '179846937825700015', 0, 0, '179846937823800009', -1099, '179846937824900004', '179846937727300011', 'TUNEWELL 146338', null, 0, 0, 1, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-12-21', '179846937825700016', 0, 0, '179846937823800009', -7826, '179846937823900006', '179846937727300013', 'TAQUERIA PALOMA #357 FAIRVIEW OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-12-21', '179846938364800033', 0, 0, '179846938364000000', -1099, '179846937824900004', '179846937727300011', 'TUNEWELL 282204', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-12-21', '179846938364800034', 0, 0, '179846938364000000', -734, '179846937822800011', '179846937727300014', 'THIRD RAIL ROASTERS #701 FAIRVIEW OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-12-22', '179846937823700021', 0, 0, '179846937819600000', -1712, '179846937823700020', '179846937727300013', 'POS DEBIT JUNIPER DINER #674 MAPLETON OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-12-22', '179846937825700018', 0, 0, '179846937823800009', -4048, '179846937825700017', '179846937727300035', 'POPPY FLOWERS #512 FAIRVIEW OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-12-22', '179846938364800035', 0, 0, '179846938364000000', -4000, '179846937825700017', '179846937727300035', 'POPPY FLOWERS #717 MAPLETON OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-12-23', '179846937825800000', 0, 0, '179846937823800009', -3448, '179846938364900000', '179846937727300021', 'MARLOW DEPARTMENT STORE #526 FAIRVIEW OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-12-23', '179846938364800036', 0, 0, '179846938364000000', -4933, '179846937821100005', '179846937727300016', 'SUMMIT FUEL #603 CEDAR FALLS OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-12-24', '179846937823700022', 0, 0, '179846937819600000', -727, '179846937822900008', '179846937727300014', 'POS DEBIT CAFE SOLANA #933 MAPLETON OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-12-24', '179846937825800002', 0, 0, '179846937823800009', -2995, '179846937825800001', '179846937727300028', 'WAG & WHISKER #221 FAIRVIEW OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-12-24', '179846938364800037', 0, 0, '179846938364000000', -623, '179846937822700000', '179846937727300014', 'LITTLE WREN COFFEE #874 CEDAR FALLS OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-12-25', '179846937825800003', 0, 0, '179846937823800009', -617, '179846937822700000', '179846937727300014', 'LITTLE WREN COFFEE #386 CEDAR FALLS OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-12-25', '179846938364800038', 0, 0, '179846938364000000', -4900, '179846937822800000', '179846937727300013', 'LOTUS & LIME #820 FAIRVIEW OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-12-26', '179846937825800004', 0, 0, '179846937823800009', -3626, '179846937822700008', '179846937727300012', 'HARVEST & PINE #941 FAIRVIEW OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-12-26', '179846938364800039', 0, 0, '179846938364000000', -967, '179846937822900008', '179846937727300014', 'CAFE SOLANA #304 FAIRVIEW OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-12-27', '179846937825800006', 0, 0, '179846937823800009', -1114, '179846937825800005', '179846937727300021', 'FOXGLOVE BOOKS #256 MAPLETON OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-12-27', '179846938364900001', 0, 0, '179846938364000000', -4274, '179846938364900000', '179846937727300028', 'MAPLE STREET VET #634 CEDAR FALLS OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-12-28', '179846937823800008', 0, 0, '179846937823700024', 3201, '179846937823800003', '179846937727300001', 'ACH SAVINGS INTEREST 391104', null, 0, 0, 1, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-12-28', '179846937825800007', 0, 0, '179846937823800009', -1725, '179846937823700017', '179846937727300006', 'FERNHILL GARDEN CENTER #174 MAPLETON OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-12-28', '179846938364900002', 0, 0, '179846938364000000', -4937, '179846937822900003', '179846937727300012', 'GREENLEAF MARKET #756 MAPLETON OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-12-29', '179846937823700023', 0, 0, '179846937819600000', -1258, '179846937822800013', '179846937727300020', 'POS DEBIT DOWNTOWN PARKING #961 FAIRVIEW OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-12-29', '179846937825800008', 0, 0, '179846937823800009', -4957, '179846937821100002', '179846937727300016', 'ROADRUNNER GAS #764 MAPLETON OR', null, 0, 1, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-12-29', '179846938364900003', 0, 0, '179846938364000000', -2558, '179846937822900003', '179846937727300012', 'GREENLEAF MARKET #525 FAIRVIEW OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-12-30', '179846938364900004', 0, 0, '179846938364000000', -13309, '179846937824800009', '179846937727300021', 'PARCEL & POST #386 FAIRVIEW OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2026-12-31', '179846938364900005', 0, 0, '179846938364000000', -4576, '179846938364300000', '179846937727300027', 'FRINGE HAIR STUDIO #614 MAPLETON OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2027-01-01', '179846938364900006', 0, 0, '179846938364000000', -703, '179846937822800016', '179846937727300018', 'METRO VALLEY TRANSIT #305 MAPLETON OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2027-01-02', '179846938132400000', 1, 0, '179846938125900000', -3432, '179846938132400001', '179846937727300034', null, null, 1, 0, 0, 0, null, null, null, null, null, null, null, '2027-01-02', null, null, 0, null),
('179846937725200001', '2027-01-02', '179846938201900000', 0, 0, '179846938125900000', -1144, '179846938132400001', '179846937727300034', null, null, 1, 0, 0, 0, null, null, null, null, null, '179846938132400000', 0, null, null, null, 0, null),
('179846937725200001', '2027-01-02', '179846938201900001', 0, 0, '179846938125900000', -2288, '179846938132400001', '179846937727300004', null, null, 1, 0, 0, 0, null, null, null, null, null, '179846938132400000', 1, null, null, null, 0, null),
('179846937725200001', '2027-01-02', '179846938364900008', 0, 0, '179846938364000000', -7922, '179846938364900007', '179846937727300024', 'CIRCUIT CORNER #607 MAPLETON OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2027-01-03', '179846938364900009', 0, 0, '179846938364000000', -2884, '179846937822800000', '179846937727300013', 'LOTUS & LIME #521 MAPLETON OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2027-01-04', '179846938364900010', 0, 0, '179846938364000000', -2009, '179846937823700020', '179846937727300013', 'JUNIPER DINER #556 CEDAR FALLS OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2027-01-05', '179846938364900011', 0, 0, '179846938364000000', -3720, '179846937821100005', '179846937727300016', 'SUMMIT FUEL #707 CEDAR FALLS OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2027-01-06', '179846938364900012', 0, 0, '179846938364000000', -6614, '179846937822700002', '179846937727300012', 'BULK BARREL #526 MAPLETON OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2027-01-07', '179846938364900013', 0, 0, '179846938364000000', -1599, '179846937824000000', '179846937727300011', 'REELHOUSE 552134', null, 0, 0, 1, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2027-01-07', '179846938364900014', 0, 0, '179846938364000000', -1172, '179846937822800013', '179846937727300020', 'DOWNTOWN PARKING #138 CEDAR FALLS OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2027-01-08', '179846938364900015', 0, 0, '179846938364000000', -3498, '179846937824800009', '179846937727300021', 'PARCEL & POST #737 FAIRVIEW OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2027-01-09', '179846938364900016', 0, 0, '179846938364000000', -305, '179846937822800013', '179846937727300020', 'DOWNTOWN PARKING #182 MAPLETON OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2027-01-10', '179846938364900017', 0, 0, '179846938364000000', -4220, '179846937821100002', '179846937727300016', 'ROADRUNNER GAS #521 FAIRVIEW OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2027-01-11', '179846938364900018', 0, 0, '179846938364000000', -4742, '179846938364900000', '179846937727300022', 'MARLOW DEPARTMENT STORE #442 FAIRVIEW OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2027-01-12', '179846938364900019', 0, 0, '179846938364000000', -2038, '179846937822800000', '179846937727300013', 'LOTUS & LIME #303 CEDAR FALLS OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2027-01-13', '179846938364900020', 0, 0, '179846938364000000', -12725, '179846937824800009', '179846937727300021', 'PARCEL & POST #454 FAIRVIEW OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2027-01-14', '179846938364900021', 0, 0, '179846938364000000', -5179, '179846937822800000', '179846937727300013', 'LOTUS & LIME #669 CEDAR FALLS OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2027-01-15', '179846938364900022', 0, 0, '179846938364000000', -578, '179846937822900008', '179846937727300014', 'CAFE SOLANA #821 FAIRVIEW OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2027-01-16', '179846938319500000', 0, 0, '179846938147700000', 13000, '179846938319500001', '179846937727300038', null, null, 1, 0, 0, 0, null, null, null, null, null, null, null, '2027-01-16', null, null, 1, null),
('179846937725200001', '2027-01-16', '179846938364900023', 0, 0, '179846938364000000', -632, '179846937822900008', '179846937727300014', 'CAFE SOLANA #887 CEDAR FALLS OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2027-01-17', '179846938364900024', 0, 0, '179846938364000000', -4133, '179846937825700017', '179846937727300035', 'POPPY FLOWERS #509 FAIRVIEW OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2027-01-18', '179846938364900025', 0, 0, '179846938364000000', -1774, '179846937824800009', '179846937727300021', 'PARCEL & POST #738 MAPLETON OR', null, 0, 0, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2027-01-19', '179846938364900026', 0, 0, '179846938364000000', -2648, '179846937822700008', '179846937727300012', 'HARVEST & PINE #234 FAIRVIEW OR', null, 0, 1, 0, 0, null, null, null, null, null, null, null, null, null, null, 0, null),
('179846937725200001', '2027-01-22', '179846938407900000', 0, 0, '179846938125900000', -3197, '179846938407900001', '179846937727300015', null, null, 1, 0, 0, 0, null, null, null, null, null, null, null, '2027-01-22', null, null, 0, null),
('179846937725200001', '2027-01-30', '179846938474100000', 0, 0, '179846938125900000', -3963, '179846938132400001', '179846937727300017', null, null, 1, 0, 0, 0, null, null, null, null, null, null, null, '2027-01-30', null, null, 0, null),
('179846937725200001', '2027-01-31', '179846938489500000', 0, 0, '179846938147700000', 3700, '179846938319500001', '179846937727300038', null, null, 1, 0, 0, 0, null, null, null, null, null, null, null, '2027-01-31', null, null, 1, null);
insert into "transactionTotal" values
('179846937725200001', '179846937820800000', '179846937819600000', 0, 1, -3353),
('179846937725200001', '179846937820900001', '179846937819600000', 0, 6, 1584480),
('179846937725200001', '179846937820900003', '179846937819600000', 0, 3, -435000),
('179846937725200001', '179846937821000001', '179846937819600000', 0, 3, -90000),
('179846937725200001', '179846937821000003', '179846937819600000', 0, 4, -21942),
('179846937725200001', '179846937821000003', '179846937823800009', 0, 4, -15610),
('179846937725200001', '179846937821000005', '179846937819600000', 0, 3, -32581),
('179846937725200001', '179846937821000007', '179846937819600000', 0, 2, -18557),
('179846937725200001', '179846937821100000', '179846937819600000', 0, 3, -19500),
('179846937725200001', '179846937821100002', '179846937819600000', 0, 1, -4293),
('179846937725200001', '179846937821100002', '179846937823800009', 0, 2, -8711),
('179846937725200001', '179846937821100002', '179846938364000000', 0, 2, -8386),
('179846937725200001', '179846937821100005', '179846937819600000', 0, 1, -5517),
('179846937725200001', '179846937821100005', '179846937823800009', 0, 6, -24458),
('179846937725200001', '179846937821100005', '179846938364000000', 0, 6, -26414),
('179846937725200001', '179846937821100007', '179846937819600000', 0, 3, -35520),
('179846937725200001', '179846937822700000', '179846937819600000', 0, 4, -2631),
('179846937725200001', '179846937822700000', '179846937823800009', 0, 14, -9109),
('179846937725200001', '179846937822700000', '179846938364000000', 0, 7, -5381),
('179846937725200001', '179846937822700002', '179846937819600000', 0, 2, -10849),
('179846937725200001', '179846937822700002', '179846937823800009', 0, 9, -45947),
('179846937725200001', '179846937822700002', '179846938364000000', 0, 4, -17862),
('179846937725200001', '179846937822700004', '179846937819600000', 0, 3, -14400),
('179846937725200001', '179846937822700006', '179846937819600000', 0, 3, -269258),
('179846937725200001', '179846937822700006', '179846937823800009', 0, 3, 269258),
('179846937725200001', '179846937822700006', '179846938364000000', 0, 3, 182511),
('179846937725200001', '179846937822700008', '179846937819600000', 0, 1, -4984),
('179846937725200001', '179846937822700008', '179846937823800009', 0, 5, -37405),
('179846937725200001', '179846937822700008', '179846938364000000', 0, 6, -30416),
('179846937725200001', '179846937822800000', '179846937819600000', 0, 2, -10561),
('179846937725200001', '179846937822800000', '179846937823800009', 0, 2, -5431),
('179846937725200001', '179846937822800000', '179846938364000000', 0, 5, -16626),
('179846937725200001', '179846937822800008', '179846937819600000', 0, 2, -8875),
('179846937725200001', '179846937822800008', '179846937823800009', 0, 1, -2207),
('179846937725200001', '179846937822800008', '179846938364000000', 0, 1, -3132),
('179846937725200001', '179846937822800011', '179846937819600000', 0, 2, -911),
('179846937725200001', '179846937822800011', '179846937823800009', 0, 3, -2845),
('179846937725200001', '179846937822800011', '179846938364000000', 0, 5, -2747),
('179846937725200001', '179846937822800013', '179846937819600000', 0, 4, -4418),
('179846937725200001', '179846937822800013', '179846937823800009', 0, 3, -4077),
('179846937725200001', '179846937822800013', '179846938364000000', 0, 2, -1477),
('179846937725200001', '179846937822800016', '179846937819600000', 0, 1, -364),
('179846937725200001', '179846937822800016', '179846937823800009', 0, 3, -1022),
('179846937725200001', '179846937822800016', '179846938364000000', 0, 8, -4321),
('179846937725200001', '179846937822900000', '179846937819600000', 0, 1, -10036),
('179846937725200001', '179846937822900000', '179846938364000000', 0, 1, -4352),
('179846937725200001', '179846937822900003', '179846937819600000', 0, 3, -34286),
('179846937725200001', '179846937822900003', '179846937823800009', 0, 4, -24128),
('179846937725200001', '179846937822900003', '179846938364000000', 0, 6, -43462),
('179846937725200001', '179846937822900008', '179846937819600000', 0, 2, -1548),
('179846937725200001', '179846937822900008', '179846937823800009', 0, 5, -3118),
('179846937725200001', '179846937822900008', '179846938364000000', 0, 9, -7309),
('179846937725200001', '179846937823700000', '179846937819600000', 0, 1, -3162),
('179846937725200001', '179846937823700017', '179846937819600000', 0, 1, -11977),
('179846937725200001', '179846937823700017', '179846937823800009', 0, 3, -13033),
('179846937725200001', '179846937823700017', '179846938364000000', 0, 1, -1426),
('179846937725200001', '179846937823700020', '179846937819600000', 0, 1, -1712),
('179846937725200001', '179846937823700020', '179846937823800009', 0, 2, -12890),
('179846937725200001', '179846937823700020', '179846938364000000', 0, 1, -2009),
('179846937725200001', '179846937823800001', '179846937823700024', 0, 3, 90000),
('179846937725200001', '179846937823800003', '179846937823700024', 0, 3, 8937),
('179846937725200001', '179846937823900006', '179846937823800009', 0, 7, -26222),
('179846937725200001', '179846937823900006', '179846938364000000', 0, 5, -15090),
('179846937725200001', '179846937824000000', '179846937823800009', 0, 3, -4797),
('179846937725200001', '179846937824000000', '179846938364000000', 0, 3, -4797),
('179846937725200001', '179846937824800001', '179846937823800009', 0, 2, -2678),
('179846937725200001', '179846937824800001', '179846938364000000', 0, 1, -3244),
('179846937725200001', '179846937824800005', '179846937823800009', 0, 1, -4448),
('179846937725200001', '179846937824800009', '179846937823800009', 0, 7, -34373),
('179846937725200001', '179846937824800009', '179846938364000000', 0, 6, -41258),
('179846937725200001', '179846937824900000', '179846937823800009', 0, 1, -15291),
('179846937725200001', '179846937824900004', '179846937823800009', 0, 3, -3297),
('179846937725200001', '179846937824900004', '179846938364000000', 0, 3, -3297),
('179846937725200001', '179846937824900027', '179846937823800009', 0, 1, -5045),
('179846937725200001', '179846937824900027', '179846938364000000', 0, 1, -2813),
('179846937725200001', '179846937825600008', '179846937823800009', 0, 2, -10259),
('179846937725200001', '179846937825700017', '179846937823800009', 0, 1, -4048),
('179846937725200001', '179846937825700017', '179846938364000000', 0, 3, -16754),
('179846937725200001', '179846937825800001', '179846937823800009', 0, 1, -2995),
('179846937725200001', '179846937825800001', '179846938364000000', 0, 2, -11084),
('179846937725200001', '179846937825800005', '179846937823800009', 0, 1, -1114),
('179846937725200001', '179846937825800005', '179846938364000000', 0, 2, -21720),
('179846937725200001', '179846938132400001', '179846938125900000', 0, 3, -7395),
('179846937725200001', '179846938319500001', '179846938147700000', 0, 2, 16700),
('179846937725200001', '179846938364300000', '179846938364000000', 0, 3, -16569),
('179846937725200001', '179846938364300009', '179846938364000000', 0, 1, -1568),
('179846937725200001', '179846938364800017', '179846938364000000', 0, 1, -5259),
('179846937725200001', '179846938364900000', '179846937823800009', 0, 1, -3448),
('179846937725200001', '179846938364900000', '179846938364000000', 0, 3, -12433),
('179846937725200001', '179846938364900007', '179846938364000000', 0, 1, -7922),
('179846937725200001', '179846938407900001', '179846938125900000', 0, 1, -3197);
insert into "searchTotal" values
('179846937725200001', '179846937820800000', '179846937727300029', '179846937819600000', 0, '', 'POS DEBIT LAKESIDE FAMILY CLINIC #0 MAPLETON OR', '', 1, -3353),
('179846937725200001', '179846937820900001', '179846937727300000', '179846937819600000', 0, '', 'ACH LARKSPUR STUDIO PAYROLL 0', '', 6, 1584480),
('179846937725200001', '179846937820900003', '179846937727300005', '179846937819600000', 0, '', 'ACH MAPLE COURT APARTMENTS 0', '', 3, -435000),
('179846937725200001', '179846937821000001', '179846937727300047', '179846937819600000', 0, '', 'ACH TRANSFER TO SAVINGS 0', '', 3, -90000),
('179846937725200001', '179846937821000003', '179846937727300026', '179846937819600000', 0, '', 'POS DEBIT ORPHEUM CINEMA #0 CEDAR FALLS OR', '', 1, -1533),
('179846937725200001', '179846937821000003', '179846937727300026', '179846937819600000', 0, '', 'POS DEBIT ORPHEUM CINEMA #0 FAIRVIEW OR', '', 2, -13992),
('179846937725200001', '179846937821000003', '179846937727300026', '179846937819600000', 0, '', 'POS DEBIT ORPHEUM CINEMA #0 MAPLETON OR', '', 1, -6417),
('179846937725200001', '179846937821000003', '179846937727300026', '179846937823800009', 0, '', 'ORPHEUM CINEMA #0 CEDAR FALLS OR', '', 2, -6549),
('179846937725200001', '179846937821000003', '179846937727300026', '179846937823800009', 0, '', 'ORPHEUM CINEMA #0 MAPLETON OR', '', 2, -9061),
('179846937725200001', '179846937821000005', '179846937727300007', '179846937819600000', 0, '', 'ACH VALLEY POWER & GAS 0', '', 3, -32581),
('179846937725200001', '179846937821000007', '179846937727300022', '179846937819600000', 0, '', 'POS DEBIT NORTHBOUND OUTFITTERS #0 CEDAR FALLS OR', '', 1, -10107),
('179846937725200001', '179846937821000007', '179846937727300022', '179846937819600000', 0, '', 'POS DEBIT NORTHBOUND OUTFITTERS #0 FAIRVIEW OR', '', 1, -8450),
('179846937725200001', '179846937821100000', '179846937727300009', '179846937819600000', 0, '', 'ACH SKYLARK FIBER 0', '', 3, -19500),
('179846937725200001', '179846937821100002', '179846937727300016', '179846937819600000', 0, '', 'POS DEBIT ROADRUNNER GAS #0 FAIRVIEW OR', '', 1, -4293),
('179846937725200001', '179846937821100002', '179846937727300016', '179846937823800009', 0, '', 'ROADRUNNER GAS #0 CEDAR FALLS OR', '', 1, -3754),
('179846937725200001', '179846937821100002', '179846937727300016', '179846937823800009', 0, '', 'ROADRUNNER GAS #0 MAPLETON OR', '', 1, -4957),
('179846937725200001', '179846937821100002', '179846937727300016', '179846938364000000', 0, '', 'ROADRUNNER GAS #0 FAIRVIEW OR', '', 2, -8386),
('179846937725200001', '179846937821100005', '179846937727300016', '179846937819600000', 0, '', 'POS DEBIT SUMMIT FUEL #0 CEDAR FALLS OR', '', 1, -5517),
('179846937725200001', '179846937821100005', '179846937727300016', '179846937823800009', 0, '', 'SUMMIT FUEL #0 CEDAR FALLS OR', '', 1, -4373),
('179846937725200001', '179846937821100005', '179846937727300016', '179846937823800009', 0, '', 'SUMMIT FUEL #0 FAIRVIEW OR', '', 3, -11565),
('179846937725200001', '179846937821100005', '179846937727300016', '179846937823800009', 0, '', 'SUMMIT FUEL #0 MAPLETON OR', '', 2, -8520),
('179846937725200001', '179846937821100005', '179846937727300016', '179846938364000000', 0, '', 'SUMMIT FUEL #0 CEDAR FALLS OR', '', 3, -14087),
('179846937725200001', '179846937821100005', '179846937727300016', '179846938364000000', 0, '', 'SUMMIT FUEL #0 FAIRVIEW OR', '', 1, -3405),
('179846937725200001', '179846937821100005', '179846937727300016', '179846938364000000', 0, '', 'SUMMIT FUEL #0 MAPLETON OR', '', 2, -8922),
('179846937725200001', '179846937821100007', '179846937727300037', '179846937819600000', 0, '', 'ACH EVERGREEN MUTUAL 0', '', 3, -35520),
('179846937725200001', '179846937822700000', '179846937727300014', '179846937819600000', 0, '', 'POS DEBIT LITTLE WREN COFFEE #0 CEDAR FALLS OR', '', 1, -500),
('179846937725200001', '179846937822700000', '179846937727300014', '179846937819600000', 0, '', 'POS DEBIT LITTLE WREN COFFEE #0 FAIRVIEW OR', '', 3, -2131),
('179846937725200001', '179846937822700000', '179846937727300014', '179846937823800009', 0, '', 'LITTLE WREN COFFEE #0 CEDAR FALLS OR', '', 5, -2828),
('179846937725200001', '179846937822700000', '179846937727300014', '179846937823800009', 0, '', 'LITTLE WREN COFFEE #0 FAIRVIEW OR', '', 6, -3520),
('179846937725200001', '179846937822700000', '179846937727300014', '179846937823800009', 0, '', 'LITTLE WREN COFFEE #0 MAPLETON OR', '', 3, -2761),
('179846937725200001', '179846937822700000', '179846937727300014', '179846938364000000', 0, '', 'LITTLE WREN COFFEE #0 CEDAR FALLS OR', '', 2, -1180),
('179846937725200001', '179846937822700000', '179846937727300014', '179846938364000000', 0, '', 'LITTLE WREN COFFEE #0 FAIRVIEW OR', '', 3, -2585),
('179846937725200001', '179846937822700000', '179846937727300014', '179846938364000000', 0, '', 'LITTLE WREN COFFEE #0 MAPLETON OR', '', 2, -1616),
('179846937725200001', '179846937822700002', '179846937727300012', '179846937823800009', 0, '', 'BULK BARREL #0 FAIRVIEW OR', '', 2, -15045),
('179846937725200001', '179846937822700002', '179846937727300012', '179846937823800009', 0, '', 'BULK BARREL #0 MAPLETON OR', '', 1, -4877),
('179846937725200001', '179846937822700002', '179846937727300012', '179846938364000000', 0, '', 'BULK BARREL #0 MAPLETON OR', '', 1, -6614),
('179846937725200001', '179846937822700002', '179846937727300023', '179846937819600000', 0, '', 'POS DEBIT BULK BARREL #0 CEDAR FALLS OR', '', 1, -3766),
('179846937725200001', '179846937822700002', '179846937727300023', '179846937819600000', 0, '', 'POS DEBIT BULK BARREL #0 MAPLETON OR', '', 1, -7083),
('179846937725200001', '179846937822700002', '179846937727300023', '179846937823800009', 0, '', 'BULK BARREL #0 CEDAR FALLS OR', '', 3, -11137),
('179846937725200001', '179846937822700002', '179846937727300023', '179846937823800009', 0, '', 'BULK BARREL #0 FAIRVIEW OR', '', 1, -6877),
('179846937725200001', '179846937822700002', '179846937727300023', '179846937823800009', 0, '', 'BULK BARREL #0 MAPLETON OR', '', 2, -8011),
('179846937725200001', '179846937822700002', '179846937727300023', '179846938364000000', 0, '', 'BULK BARREL #0 FAIRVIEW OR', '', 1, -2895),
('179846937725200001', '179846937822700002', '179846937727300023', '179846938364000000', 0, '', 'BULK BARREL #0 MAPLETON OR', '', 2, -8353),
('179846937725200001', '179846937822700004', '179846937727300043', '179846937819600000', 0, '', 'ACH BEACON MOBILE 0', '', 3, -14400),
('179846937725200001', '179846937822700006', '179846937727300048', '179846937819600000', 0, '', 'ACH CARD PAYMENT 0', '', 3, -269258),
('179846937725200001', '179846937822700006', '179846937727300048', '179846937823800009', 0, '', 'CARD PAYMENT 0', '', 3, 269258),
('179846937725200001', '179846937822700006', '179846937727300048', '179846938364000000', 0, '', 'CARD PAYMENT 0', '', 3, 182511),
('179846937725200001', '179846937822700008', '179846937727300012', '179846937819600000', 0, '', 'POS DEBIT HARVEST & PINE #0 FAIRVIEW OR', '', 1, -4984),
('179846937725200001', '179846937822700008', '179846937727300012', '179846937823800009', 0, '', 'HARVEST & PINE #0 FAIRVIEW OR', '', 4, -22165),
('179846937725200001', '179846937822700008', '179846937727300012', '179846937823800009', 0, '', 'HARVEST & PINE #0 MAPLETON OR', '', 1, -15240),
('179846937725200001', '179846937822700008', '179846937727300012', '179846938364000000', 0, '', 'HARVEST & PINE #0 CEDAR FALLS OR', '', 3, -15508),
('179846937725200001', '179846937822700008', '179846937727300012', '179846938364000000', 0, '', 'HARVEST & PINE #0 FAIRVIEW OR', '', 2, -8410),
('179846937725200001', '179846937822700008', '179846937727300012', '179846938364000000', 0, '', 'HARVEST & PINE #0 MAPLETON OR', '', 1, -6498),
('179846937725200001', '179846937822800000', '179846937727300013', '179846937819600000', 0, '', 'POS DEBIT LOTUS & LIME #0 FAIRVIEW OR', '', 1, -7322),
('179846937725200001', '179846937822800000', '179846937727300013', '179846937819600000', 0, '', 'POS DEBIT LOTUS & LIME #0 MAPLETON OR', '', 1, -3239),
('179846937725200001', '179846937822800000', '179846937727300013', '179846937823800009', 0, '', 'LOTUS & LIME #0 MAPLETON OR', '', 2, -5431),
('179846937725200001', '179846937822800000', '179846937727300013', '179846938364000000', 0, '', 'LOTUS & LIME #0 CEDAR FALLS OR', '', 2, -7217),
('179846937725200001', '179846937822800000', '179846937727300013', '179846938364000000', 0, '', 'LOTUS & LIME #0 FAIRVIEW OR', '', 2, -6525),
('179846937725200001', '179846937822800000', '179846937727300013', '179846938364000000', 0, '', 'LOTUS & LIME #0 MAPLETON OR', '', 1, -2884),
('179846937725200001', '179846937822800008', '179846937727300013', '179846937819600000', 0, '', 'POS DEBIT EMBER PIZZA #0 CEDAR FALLS OR', '', 1, -4298),
('179846937725200001', '179846937822800008', '179846937727300013', '179846937819600000', 0, '', 'POS DEBIT EMBER PIZZA #0 FAIRVIEW OR', '', 1, -4577),
('179846937725200001', '179846937822800008', '179846937727300013', '179846937823800009', 0, '', 'EMBER PIZZA #0 MAPLETON OR', '', 1, -2207),
('179846937725200001', '179846937822800008', '179846937727300013', '179846938364000000', 0, '', 'EMBER PIZZA #0 FAIRVIEW OR', '', 1, -3132),
('179846937725200001', '179846937822800011', '179846937727300014', '179846937819600000', 0, '', 'POS DEBIT THIRD RAIL ROASTERS #0 CEDAR FALLS OR', '', 1, -476),
('179846937725200001', '179846937822800011', '179846937727300014', '179846937819600000', 0, '', 'POS DEBIT THIRD RAIL ROASTERS #0 FAIRVIEW OR', '', 1, -435),
('179846937725200001', '179846937822800011', '179846937727300014', '179846937823800009', 0, '', 'THIRD RAIL ROASTERS #0 FAIRVIEW OR', '', 1, -1145),
('179846937725200001', '179846937822800011', '179846937727300014', '179846937823800009', 0, '', 'THIRD RAIL ROASTERS #0 MAPLETON OR', '', 2, -1700),
('179846937725200001', '179846937822800011', '179846937727300014', '179846938364000000', 0, '', 'THIRD RAIL ROASTERS #0 CEDAR FALLS OR', '', 2, -849),
('179846937725200001', '179846937822800011', '179846937727300014', '179846938364000000', 0, '', 'THIRD RAIL ROASTERS #0 FAIRVIEW OR', '', 2, -1166),
('179846937725200001', '179846937822800011', '179846937727300014', '179846938364000000', 0, '', 'THIRD RAIL ROASTERS #0 MAPLETON OR', '', 1, -732),
('179846937725200001', '179846937822800013', '179846937727300020', '179846937819600000', 0, '', 'POS DEBIT DOWNTOWN PARKING #0 CEDAR FALLS OR', '', 1, -1661),
('179846937725200001', '179846937822800013', '179846937727300020', '179846937819600000', 0, '', 'POS DEBIT DOWNTOWN PARKING #0 FAIRVIEW OR', '', 2, -2450),
('179846937725200001', '179846937822800013', '179846937727300020', '179846937819600000', 0, '', 'POS DEBIT DOWNTOWN PARKING #0 MAPLETON OR', '', 1, -307),
('179846937725200001', '179846937822800013', '179846937727300020', '179846937823800009', 0, '', 'DOWNTOWN PARKING #0 CEDAR FALLS OR', '', 2, -2968),
('179846937725200001', '179846937822800013', '179846937727300020', '179846937823800009', 0, '', 'DOWNTOWN PARKING #0 MAPLETON OR', '', 1, -1109),
('179846937725200001', '179846937822800013', '179846937727300020', '179846938364000000', 0, '', 'DOWNTOWN PARKING #0 CEDAR FALLS OR', '', 1, -1172),
('179846937725200001', '179846937822800013', '179846937727300020', '179846938364000000', 0, '', 'DOWNTOWN PARKING #0 MAPLETON OR', '', 1, -305),
('179846937725200001', '179846937822800016', '179846937727300018', '179846937819600000', 0, '', 'POS DEBIT METRO VALLEY TRANSIT #0 MAPLETON OR', '', 1, -364),
('179846937725200001', '179846937822800016', '179846937727300018', '179846937823800009', 0, '', 'METRO VALLEY TRANSIT #0 FAIRVIEW OR', '', 2, -672),
('179846937725200001', '179846937822800016', '179846937727300018', '179846937823800009', 0, '', 'METRO VALLEY TRANSIT #0 MAPLETON OR', '', 1, -350),
('179846937725200001', '179846937822800016', '179846937727300018', '179846938364000000', 0, '', 'METRO VALLEY TRANSIT #0 CEDAR FALLS OR', '', 1, -348),
('179846937725200001', '179846937822800016', '179846937727300018', '179846938364000000', 0, '', 'METRO VALLEY TRANSIT #0 FAIRVIEW OR', '', 3, -2028),
('179846937725200001', '179846937822800016', '179846937727300018', '179846938364000000', 0, '', 'METRO VALLEY TRANSIT #0 MAPLETON OR', '', 4, -1945),
('179846937725200001', '179846937822900000', '179846937727300022', '179846937819600000', 0, '', 'POS DEBIT THREAD & TIMBER #0 CEDAR FALLS OR', '', 1, -10036),
('179846937725200001', '179846937822900000', '179846937727300022', '179846938364000000', 0, '', 'THREAD & TIMBER #0 CEDAR FALLS OR', '', 1, -4352),
('179846937725200001', '179846937822900003', '179846937727300012', '179846937819600000', 0, '', 'POS DEBIT GREENLEAF MARKET #0 CEDAR FALLS OR', '', 1, -5786),
('179846937725200001', '179846937822900003', '179846937727300012', '179846937819600000', 0, '', 'POS DEBIT GREENLEAF MARKET #0 MAPLETON OR', '', 2, -28500),
('179846937725200001', '179846937822900003', '179846937727300012', '179846937823800009', 0, '', 'GREENLEAF MARKET #0 CEDAR FALLS OR', '', 1, -9163),
('179846937725200001', '179846937822900003', '179846937727300012', '179846937823800009', 0, '', 'GREENLEAF MARKET #0 FAIRVIEW OR', '', 1, -2780),
('179846937725200001', '179846937822900003', '179846937727300012', '179846937823800009', 0, '', 'GREENLEAF MARKET #0 MAPLETON OR', '', 2, -12185),
('179846937725200001', '179846937822900003', '179846937727300012', '179846938364000000', 0, '', 'GREENLEAF MARKET #0 CEDAR FALLS OR', '', 1, -18585),
('179846937725200001', '179846937822900003', '179846937727300012', '179846938364000000', 0, '', 'GREENLEAF MARKET #0 FAIRVIEW OR', '', 2, -7758),
('179846937725200001', '179846937822900003', '179846937727300012', '179846938364000000', 0, '', 'GREENLEAF MARKET #0 MAPLETON OR', '', 3, -17119),
('179846937725200001', '179846937822900008', '179846937727300014', '179846937819600000', 0, '', 'POS DEBIT CAFE SOLANA #0 CEDAR FALLS OR', '', 1, -821),
('179846937725200001', '179846937822900008', '179846937727300014', '179846937819600000', 0, '', 'POS DEBIT CAFE SOLANA #0 MAPLETON OR', '', 1, -727),
('179846937725200001', '179846937822900008', '179846937727300014', '179846937823800009', 0, '', 'CAFE SOLANA #0 CEDAR FALLS OR', '', 1, -426),
('179846937725200001', '179846937822900008', '179846937727300014', '179846937823800009', 0, '', 'CAFE SOLANA #0 FAIRVIEW OR', '', 3, -2279),
('179846937725200001', '179846937822900008', '179846937727300014', '179846937823800009', 0, '', 'CAFE SOLANA #0 MAPLETON OR', '', 1, -413),
('179846937725200001', '179846937822900008', '179846937727300014', '179846938364000000', 0, '', 'CAFE SOLANA #0 CEDAR FALLS OR', '', 3, -2200),
('179846937725200001', '179846937822900008', '179846937727300014', '179846938364000000', 0, '', 'CAFE SOLANA #0 FAIRVIEW OR', '', 4, -2638),
('179846937725200001', '179846937822900008', '179846937727300014', '179846938364000000', 0, '', 'CAFE SOLANA #0 MAPLETON OR', '', 2, -2471),
('179846937725200001', '179846937823700000', '179846937727300029', '179846937819600000', 0, '', 'POS DEBIT BELLWOOD PHARMACY #0 MAPLETON OR', '', 1, -3162),
('179846937725200001', '179846937823700017', '179846937727300006', '179846937819600000', 0, '', 'POS DEBIT FERNHILL GARDEN CENTER #0 CEDAR FALLS OR', '', 1, -11977),
('179846937725200001', '179846937823700017', '179846937727300006', '179846937823800009', 0, '', 'FERNHILL GARDEN CENTER #0 FAIRVIEW OR', '', 1, -5016),
('179846937725200001', '179846937823700017', '179846937727300006', '179846937823800009', 0, '', 'FERNHILL GARDEN CENTER #0 MAPLETON OR', '', 2, -8017),
('179846937725200001', '179846937823700017', '179846937727300006', '179846938364000000', 0, '', 'FERNHILL GARDEN CENTER #0 CEDAR FALLS OR', '', 1, -1426),
('179846937725200001', '179846937823700020', '179846937727300013', '179846937819600000', 0, '', 'POS DEBIT JUNIPER DINER #0 MAPLETON OR', '', 1, -1712),
('179846937725200001', '179846937823700020', '179846937727300013', '179846937823800009', 0, '', 'JUNIPER DINER #0 FAIRVIEW OR', '', 1, -4315),
('179846937725200001', '179846937823700020', '179846937727300013', '179846937823800009', 0, '', 'JUNIPER DINER #0 MAPLETON OR', '', 1, -8575),
('179846937725200001', '179846937823700020', '179846937727300013', '179846938364000000', 0, '', 'JUNIPER DINER #0 CEDAR FALLS OR', '', 1, -2009),
('179846937725200001', '179846937823800001', '179846937727300047', '179846937823700024', 0, '', 'ACH TRANSFER FROM CHECKING 0', '', 3, 90000),
('179846937725200001', '179846937823800003', '179846937727300001', '179846937823700024', 0, '', 'ACH SAVINGS INTEREST 0', '', 3, 8937),
('179846937725200001', '179846937823900006', '179846937727300013', '179846937823800009', 0, '', 'TAQUERIA PALOMA #0 CEDAR FALLS OR', '', 4, -6579),
('179846937725200001', '179846937823900006', '179846937727300013', '179846937823800009', 0, '', 'TAQUERIA PALOMA #0 FAIRVIEW OR', '', 2, -10073),
('179846937725200001', '179846937823900006', '179846937727300013', '179846937823800009', 0, '', 'TAQUERIA PALOMA #0 MAPLETON OR', '', 1, -9570),
('179846937725200001', '179846937823900006', '179846937727300013', '179846938364000000', 0, '', 'TAQUERIA PALOMA #0 CEDAR FALLS OR', '', 5, -15090),
('179846937725200001', '179846937824000000', '179846937727300011', '179846937823800009', 0, '', 'REELHOUSE 0', '', 3, -4797),
('179846937725200001', '179846937824000000', '179846937727300011', '179846938364000000', 0, '', 'REELHOUSE 0', '', 3, -4797),
('179846937725200001', '179846937824800001', '179846937727300019', '179846937823800009', 0, '', 'ZIPLINE RIDES #0 FAIRVIEW OR', '', 1, -1402),
('179846937725200001', '179846937824800001', '179846937727300019', '179846937823800009', 0, '', 'ZIPLINE RIDES #0 MAPLETON OR', '', 1, -1276),
('179846937725200001', '179846937824800001', '179846937727300019', '179846938364000000', 0, '', 'ZIPLINE RIDES #0 CEDAR FALLS OR', '', 1, -3244),
('179846937725200001', '179846937824800005', '179846937727300013', '179846937823800009', 0, '', 'SAFFRON HOUSE #0 MAPLETON OR', '', 1, -4448),
('179846937725200001', '179846937824800009', '179846937727300021', '179846937823800009', 0, '', 'PARCEL & POST #0 CEDAR FALLS OR', '', 2, -12716),
('179846937725200001', '179846937824800009', '179846937727300021', '179846937823800009', 0, '', 'PARCEL & POST #0 FAIRVIEW OR', '', 2, -15133),
('179846937725200001', '179846937824800009', '179846937727300021', '179846937823800009', 0, '', 'PARCEL & POST #0 MAPLETON OR', '', 3, -6524),
('179846937725200001', '179846937824800009', '179846937727300021', '179846938364000000', 0, '', 'PARCEL & POST #0 FAIRVIEW OR', '', 3, -29532),
('179846937725200001', '179846937824800009', '179846937727300021', '179846938364000000', 0, '', 'PARCEL & POST #0 MAPLETON OR', '', 2, -10468),
('179846937725200001', '179846937824800009', '179846937727300023', '179846938364000000', 0, '', 'PARCEL & POST #0 FAIRVIEW OR', '', 1, -1258),
('179846937725200001', '179846937824900000', '179846937727300017', '179846937823800009', 0, '', 'GUSS GARAGE #0 FAIRVIEW OR', '', 1, -15291),
('179846937725200001', '179846937824900004', '179846937727300011', '179846937823800009', 0, '', 'TUNEWELL 0', '', 3, -3297),
('179846937725200001', '179846937824900004', '179846937727300011', '179846938364000000', 0, '', 'TUNEWELL 0', '', 3, -3297),
('179846937725200001', '179846937824900027', '179846937727300012', '179846937823800009', 0, '', 'NORI ASIAN GROCER #0 CEDAR FALLS OR', '', 1, -5045),
('179846937725200001', '179846937824900027', '179846937727300012', '179846938364000000', 0, '', 'NORI ASIAN GROCER #0 FAIRVIEW OR', '', 1, -2813),
('179846937725200001', '179846937825600008', '179846937727300006', '179846937823800009', 0, '', 'HOLLIS HARDWARE #0 FAIRVIEW OR', '', 2, -10259),
('179846937725200001', '179846937825700017', '179846937727300035', '179846937823800009', 0, '', 'POPPY FLOWERS #0 FAIRVIEW OR', '', 1, -4048),
('179846937725200001', '179846937825700017', '179846937727300035', '179846938364000000', 0, '', 'POPPY FLOWERS #0 CEDAR FALLS OR', '', 1, -8621),
('179846937725200001', '179846937825700017', '179846937727300035', '179846938364000000', 0, '', 'POPPY FLOWERS #0 FAIRVIEW OR', '', 1, -4133),
('179846937725200001', '179846937825700017', '179846937727300035', '179846938364000000', 0, '', 'POPPY FLOWERS #0 MAPLETON OR', '', 1, -4000),
('179846937725200001', '179846937825800001', '179846937727300028', '179846937823800009', 0, '', 'WAG & WHISKER #0 FAIRVIEW OR', '', 1, -2995),
('179846937725200001', '179846937825800001', '179846937727300028', '179846938364000000', 0, '', 'WAG & WHISKER #0 FAIRVIEW OR', '', 2, -11084),
('179846937725200001', '179846937825800005', '179846937727300021', '179846937823800009', 0, '', 'FOXGLOVE BOOKS #0 MAPLETON OR', '', 1, -1114),
('179846937725200001', '179846937825800005', '179846937727300021', '179846938364000000', 0, '', 'FOXGLOVE BOOKS #0 FAIRVIEW OR', '', 1, -12451),
('179846937725200001', '179846937825800005', '179846937727300021', '179846938364000000', 0, '', 'FOXGLOVE BOOKS #0 MAPLETON OR', '', 1, -9269),
('179846937725200001', '179846938132400001', '179846937727300004', '179846938125900000', 0, '179846938132400000', '', '', 1, -2288),
('179846937725200001', '179846938132400001', '179846937727300017', '179846938125900000', 0, '', '', '', 1, -3963),
('179846937725200001', '179846938132400001', '179846937727300034', '179846938125900000', 0, '179846938132400000', '', '', 1, -1144),
('179846937725200001', '179846938319500001', '179846937727300038', '179846938147700000', 0, '', '', '', 2, 16700),
('179846937725200001', '179846938364300000', '179846937727300027', '179846938364000000', 0, '', 'FRINGE HAIR STUDIO #0 CEDAR FALLS OR', '', 2, -11993),
('179846937725200001', '179846938364300000', '179846937727300027', '179846938364000000', 0, '', 'FRINGE HAIR STUDIO #0 MAPLETON OR', '', 1, -4576),
('179846937725200001', '179846938364300009', '179846937727300026', '179846938364000000', 0, '', 'LUCKY PIN LANES #0 FAIRVIEW OR', '', 1, -1568),
('179846937725200001', '179846938364800017', '179846937727300026', '179846938364000000', 0, '', 'RIVERSIDE PLAYHOUSE #0 FAIRVIEW OR', '', 1, -5259),
('179846937725200001', '179846938364900000', '179846937727300021', '179846937823800009', 0, '', 'MARLOW DEPARTMENT STORE #0 FAIRVIEW OR', '', 1, -3448),
('179846937725200001', '179846938364900000', '179846937727300021', '179846938364000000', 0, '', 'MARLOW DEPARTMENT STORE #0 CEDAR FALLS OR', '', 1, -3417),
('179846937725200001', '179846938364900000', '179846937727300022', '179846938364000000', 0, '', 'MARLOW DEPARTMENT STORE #0 FAIRVIEW OR', '', 1, -4742),
('179846937725200001', '179846938364900000', '179846937727300028', '179846938364000000', 0, '', 'MAPLE STREET VET #0 CEDAR FALLS OR', '', 1, -4274),
('179846937725200001', '179846938364900007', '179846937727300024', '179846938364000000', 0, '', 'CIRCUIT CORNER #0 MAPLETON OR', '', 1, -7922),
('179846937725200001', '179846938407900001', '179846937727300015', '179846938125900000', 0, '', '', '', 1, -3197);
insert into "connectSession" values
('179846938360600000', '179846937725200001', '179846937725200002', 'PLAID', 'e08d483673ce04870a70084166ec7dc19acab4d35546f7b7ee8808d1dc130987', null, 'ospreyline', '["creditCard"]', '6e91a30887947f5f727507bfb48ced706e70bec0e992501d77d07c626f45bc07', '2027-01-19T12:00:00.111Z', '2027-01-19T12:00:00.159Z', '179846938363900000', '2027-01-19T12:00:00.089Z', '2027-01-19T12:30:00.089Z');
insert into "savingsGoal" values
('179846938159400000', '179846937725200001', 'Trip', 'savings', 1, 0, 200000, null, null, null, null, '2027-01-04T12:00:00.112Z');
insert into "savingsGoalEvent" values
('179846938174600000', '179846937725200001', '179846938159400000', '179846937819600000', null, 'contribution', '2027-01-05', 7200, 1, null, 0, 0, 0, '2027-01-05T12:00:00.148Z'),
('179846938467300000', '179846937725200001', '179846938159400000', '179846937819600000', null, 'contribution', '2027-01-29', 800, 1, null, 0, 0, 0, '2027-01-29T12:00:00.055Z');
insert into "savingsGoalPlan" values
('179846937725200001', '179846938159400000', null, '2027-01-01', 1, 15000);
insert into "recurringStream" values
('179846937837000000', '179846937725200001', '179846937820900001', null, 'semimonthly_start_mid', 264080, '2026-10-01', null, 1, 0, 'approved', null, null, '2026-12-29T12:00:00.585Z'),
('179846937837000001', '179846937725200001', '179846937820900003', null, 'monthly', -145000, '2026-10-02', null, 1, 0, 'approved', null, null, '2026-12-29T12:00:00.585Z'),
('179846937837000002', '179846937725200001', '179846937821000005', null, 'monthly', -10860, '2026-10-06', null, 1, 1, 'approved', null, null, '2026-12-29T12:00:00.585Z'),
('179846937837000003', '179846937725200001', '179846937821100000', null, 'monthly', -6500, '2026-10-09', null, 1, 0, 'approved', null, null, '2026-12-29T12:00:00.585Z'),
('179846937837000004', '179846937725200001', '179846937821100007', null, 'monthly', -11840, '2026-10-16', null, 1, 0, 'approved', null, null, '2026-12-29T12:00:00.585Z'),
('179846937837000005', '179846937725200001', '179846937822700004', null, 'monthly', -4800, '2026-10-18', null, 1, 0, 'approved', null, null, '2026-12-29T12:00:00.585Z'),
('179846937837000006', '179846937725200001', '179846937824000000', null, 'monthly', -1599, '2026-10-07', null, 1, 0, 'approved', null, null, '2026-12-29T12:00:00.585Z'),
('179846937837000007', '179846937725200001', '179846937824900004', null, 'monthly', -1099, '2026-10-21', null, 1, 0, 'approved', null, null, '2026-12-29T12:00:00.585Z'),
('179846937837000008', '179846937725200001', '179846937823800003', null, 'monthly', 2979, '2026-10-28', null, 1, 1, 'approved', null, null, '2026-12-29T12:00:00.585Z');
insert into "recurringMatch" values
('179846937820900002', '179846937725200001', '179846937837000000', '2026-10-01'),
('179846937821100004', '179846937725200001', '179846937837000000', '2026-10-15'),
('179846937822800002', '179846937725200001', '179846937837000000', '2026-11-01'),
('179846937822800015', '179846937725200001', '179846937837000000', '2026-11-15'),
('179846937823700002', '179846937725200001', '179846937837000000', '2026-12-01'),
('179846937823700010', '179846937725200001', '179846937837000000', '2026-12-15'),
('179846937821000000', '179846937725200001', '179846937837000001', '2026-10-02'),
('179846937822800004', '179846937725200001', '179846937837000001', '2026-11-02'),
('179846937823700003', '179846937725200001', '179846937837000001', '2026-12-02'),
('179846937821000006', '179846937725200001', '179846937837000002', '2026-10-06'),
('179846937822800007', '179846937725200001', '179846937837000002', '2026-11-06'),
('179846937823700005', '179846937725200001', '179846937837000002', '2026-12-06'),
('179846937821100001', '179846937725200001', '179846937837000003', '2026-10-09'),
('179846937822800010', '179846937725200001', '179846937837000003', '2026-11-09'),
('179846937823700007', '179846937725200001', '179846937837000003', '2026-12-09'),
('179846937822600000', '179846937725200001', '179846937837000004', '2026-10-16'),
('179846937822800018', '179846937725200001', '179846937837000004', '2026-11-16'),
('179846937823700012', '179846937725200001', '179846937837000004', '2026-12-16'),
('179846937822700005', '179846937725200001', '179846937837000005', '2026-10-18'),
('179846937822900002', '179846937725200001', '179846937837000005', '2026-11-18'),
('179846937823700014', '179846937725200001', '179846937837000005', '2026-12-18'),
('179846937824800000', '179846937725200001', '179846937837000006', '2026-10-07'),
('179846937824900023', '179846937725200001', '179846937837000006', '2026-11-07'),
('179846937825600015', '179846937725200001', '179846937837000006', '2026-12-07'),
('179846937824900005', '179846937725200001', '179846937837000007', '2026-10-21'),
('179846937825000010', '179846937725200001', '179846937837000007', '2026-11-21'),
('179846937825700015', '179846937725200001', '179846937837000007', '2026-12-21'),
('179846937823800004', '179846937725200001', '179846937837000008', '2026-10-28'),
('179846937823800006', '179846937725200001', '179846937837000008', '2026-11-28'),
('179846937823800008', '179846937725200001', '179846937837000008', '2026-12-28'),
('179846938364900013', '179846937725200001', '179846937837000006', '2027-01-07');
insert into "recurringSearch" values
('179846937725200001', '2027-01-19T12:00:00.175Z', '2027-01-19T12:00:00.200Z', '2026-12-31T13:00:00.128Z', 0);
insert into "debtPaydownBudget" values
('179846937725200001', '179846937823800009', '2027-01-01', 1, 24100),
('179846937725200001', '179846937823800009', '2027-06-01', 1, 19754),
('179846937725200001', '179846937823800009', '2027-07-01', 1, 0),
('179846937725200001', '179846938147700000', '2027-01-01', 1, 0),
('179846937725200001', '179846938147700000', '2027-06-01', 1, 4346),
('179846937725200001', '179846938147700000', '2027-07-01', 1, 24100),
('179846937725200001', '179846938147700000', '2028-11-01', 1, 10054),
('179846937725200001', '179846938147700000', '2028-12-01', 1, 0);
insert into "budgetAmount" values
('179846937725200001', '179846937727300000', null, '2026-12-01', 1, 528200),
('179846937725200001', '179846937727300001', null, '2026-12-01', 1, 2900),
('179846937725200001', '179846937727300002', null, '2026-12-01', 1, 0),
('179846937725200001', '179846937727300003', null, '2026-12-01', 1, 0),
('179846937725200001', '179846937727300004', null, '2026-12-01', 1, 0),
('179846937725200001', '179846937727300005', null, '2026-12-01', 1, 145000),
('179846937725200001', '179846937727300006', null, '2026-12-01', 1, 900),
('179846937725200001', '179846937727300007', null, '2026-12-01', 1, 12400),
('179846937725200001', '179846937727300008', null, '2026-12-01', 1, 0),
('179846937725200001', '179846937727300009', null, '2026-12-01', 1, 6500),
('179846937725200001', '179846937727300010', null, '2026-12-01', 1, 4800),
('179846937725200001', '179846937727300011', null, '2026-12-01', 1, 2700),
('179846937725200001', '179846937727300012', null, '2026-12-01', 1, 22200),
('179846937725200001', '179846937727300013', null, '2026-12-01', 1, 20800),
('179846937725200001', '179846937727300014', null, '2026-12-01', 1, 8300),
('179846937725200001', '179846937727300015', null, '2026-12-01', 1, 0),
('179846937725200001', '179846937727300016', null, '2026-12-01', 1, 16800),
('179846937725200001', '179846937727300017', null, '2026-12-01', 1, 1300),
('179846937725200001', '179846937727300018', null, '2026-12-01', 1, 400),
('179846937725200001', '179846937727300019', null, '2026-12-01', 1, 700),
('179846937725200001', '179846937727300020', null, '2026-12-01', 1, 3000),
('179846937725200001', '179846937727300021', null, '2026-12-01', 1, 16600),
('179846937725200001', '179846937727300022', null, '2026-12-01', 1, 14300),
('179846937725200001', '179846937727300023', null, '2026-12-01', 1, 13200),
('179846937725200001', '179846937727300024', null, '2026-12-01', 1, 0),
('179846937725200001', '179846937727300025', null, '2026-12-01', 1, 0),
('179846937725200001', '179846937727300026', null, '2026-12-01', 1, 12500),
('179846937725200001', '179846937727300027', null, '2026-12-01', 1, 0),
('179846937725200001', '179846937727300028', null, '2026-12-01', 1, 0),
('179846937725200001', '179846937727300029', null, '2026-12-01', 1, 1600),
('179846937725200001', '179846937727300030', null, '2026-12-01', 1, 0),
('179846937725200001', '179846937727300031', null, '2026-12-01', 1, 0),
('179846937725200001', '179846937727300032', null, '2026-12-01', 1, 0),
('179846937725200001', '179846937727300033', null, '2026-12-01', 1, 0),
('179846937725200001', '179846937727300034', null, '2026-12-01', 1, 0),
('179846937725200001', '179846937727300035', null, '2026-12-01', 1, 0),
('179846937725200001', '179846937727300036', null, '2026-12-01', 1, 0),
('179846937725200001', '179846937727300037', null, '2026-12-01', 1, 11900),
('179846937725200001', '179846937727300038', null, '2026-12-01', 1, 0),
('179846937725200001', '179846937727300039', null, '2026-12-01', 1, 0),
('179846937725200001', '179846937727300040', null, '2026-12-01', 1, 0),
('179846937725200001', '179846937727300041', null, '2026-12-01', 1, 0),
('179846937725200001', '179846937727300042', null, '2026-12-01', 1, 0),
('179846937725200001', '179846937727300043', null, '2026-12-01', 1, 0),
('179846937725200001', '179846937727300044', null, '2026-12-01', 1, 0),
('179846937725200001', '179846937727300045', null, '2026-12-01', 1, 0),
('179846937725200001', '179846937727300046', null, '2026-12-01', 1, 0),
('179846937725200001', null, null, '2026-12-01', 1, 130400),
('179846937725200001', null, null, '2027-01-01', 1, 107000),
('179846937725200001', '179846937727300042', null, '2027-01-01', 0, 70000),
('179846937725200001', '179846937727300034', null, '2027-01-01', 1, 64700),
('179846937725200001', null, null, '2027-02-01', 1, 285900);
insert into "budgetRollover" values
('179846938188300000', '179846937725200001', '179846937727300038', null, '2027-01-01', null, 0, null, 'monthly', 'monthly'),
('179846938340500000', '179846937725200001', '179846937727300022', null, '2027-01-01', null, 0, null, 'monthly', 'monthly'),
('179846938350300000', '179846937725200001', '179846937727300026', null, '2027-01-01', null, 0, null, 'monthly', 'monthly');
insert into "netWorthMark" values
('179846937725200001', '{"179846937819600000":613107,"179846937823700024":723410,"179846937823800009":-132228,"179846938125900000":19408,"179846938147700000":-383300,"179846938364000000":-213555}', 1189982);
insert into "assistantThread" values
('179846937775100000', '179846937725200001', '179846937725200002', null, null, '2026-12-29T12:00:00.405Z', null, null, 0);
CREATE INDEX imageUnclaimed on image (householdId, expiresAt) where expiresAt is not null;
CREATE INDEX uploadGrantBySession on uploadGrant (sessionId);
CREATE INDEX userByHousehold on user (householdId);
CREATE INDEX householdInviteByHousehold on householdInvite (householdId);
CREATE INDEX userByPicture on user (pictureId) where pictureId is not null;
CREATE INDEX sessionByUser on session (userId);
CREATE INDEX supportAccessGrantByHousehold on supportAccessGrant (householdId);
CREATE INDEX sentNotificationByUser on sentNotification (userId);
CREATE INDEX notificationInCentre on notification (userId, isPinned, createdAt, id) where dismissedAt is null;
CREATE INDEX notificationUnseen on notification (userId) where seenAt is null and dismissedAt is null;
CREATE INDEX businessEntityByHousehold on businessEntity (householdId);
CREATE INDEX jobByDueAt on job (dueAt);
CREATE INDEX jobByUser on job (userId);
CREATE INDEX answeredWriteByAge on answeredWrite (householdId, createdAt);
CREATE INDEX credentialByHousehold on credential (householdId);
CREATE INDEX accountByHousehold on account (householdId);
CREATE INDEX balanceHistoryByHousehold on balanceHistory (householdId);
CREATE INDEX holdingByAccount on holding (householdId, accountId);
CREATE INDEX categoryGroupByHousehold on categoryGroup (householdId);
CREATE UNIQUE INDEX categoryByKey on category (householdId, systemCategory);
CREATE UNIQUE INDEX merchantByName on merchant (householdId, nameKey);
CREATE INDEX merchantByLogo on merchant (logoId) where logoId is not null;
CREATE INDEX tagByHousehold on tag (householdId);
CREATE INDEX transactionTagByTag on transactionTag (tagId, householdId);
CREATE INDEX transactionByAccount on "transaction" (accountId, householdId, date, id, hasSplits, hideFromReports);
CREATE INDEX transactionByCategory on "transaction" (categoryId, householdId, hasSplits, hideFromReports, accountId, cents);
CREATE INDEX transactionByMerchant on "transaction" (merchantId, householdId);
CREATE INDEX transactionByAmount on "transaction" (abs(cents), householdId);
CREATE INDEX transactionToReview on "transaction" (householdId, date, id) where needsReview = 1;
CREATE INDEX transactionByParent on "transaction" (parentId) where parentId is not null;
CREATE INDEX attachmentByTransaction on attachment (transactionId);
CREATE INDEX transactionInPaydown on "transaction" (accountId, householdId, date, cents)
      where isLinkedToPaydownBudget = 1;
CREATE INDEX transactionByBusiness on "transaction" (businessEntityId, householdId, hasSplits)
      where businessEntityId is not null;
CREATE INDEX refreshByHousehold on refresh (householdId);
CREATE INDEX accountRefreshByOutcome on accountRefresh (householdId, outcome);
CREATE INDEX connectSessionByHousehold on connectSession (householdId);
CREATE INDEX connectSessionByUser on connectSession (userId);
CREATE INDEX connectSessionByCredential on connectSession (credentialId);
CREATE INDEX connectSessionByLinkedCredential on connectSession (linkedCredentialId);
CREATE INDEX feedbackEventByHousehold on feedbackEvent (householdId);
CREATE INDEX feedbackEventByUser on feedbackEvent (userId);
CREATE INDEX feedbackEventByAccount on feedbackEvent (accountId);
CREATE INDEX institutionRequestByHousehold on institutionRequest (householdId);
CREATE INDEX institutionRequestByUser on institutionRequest (userId);
CREATE INDEX institutionIssueReportByHousehold on institutionIssueReport (householdId);
CREATE INDEX institutionIssueReportByUser on institutionIssueReport (userId);
CREATE INDEX institutionIssueReportByCredential on institutionIssueReport (credentialId);
CREATE INDEX institutionIssueReportByAccount on institutionIssueReport (accountId);
CREATE INDEX uploadedStatementByAccount on uploadedStatement (accountId);
CREATE INDEX uploadedStatementByHousehold on uploadedStatement (householdId);
CREATE INDEX uploadedStatementRowByStatement on uploadedStatementRow (statementId);
CREATE INDEX uploadedStatementRowByTransaction on uploadedStatementRow (transactionId);
CREATE INDEX uploadedStatementRowByHousehold on uploadedStatementRow (householdId);
CREATE INDEX supportTicketByHousehold on supportTicket (householdId);
CREATE INDEX supportTicketByUser on supportTicket (userId);
CREATE INDEX supportTicketByCredential on supportTicket (credentialId);
CREATE INDEX supportTicketFileByHousehold on supportTicketFile (householdId);
CREATE INDEX supportTicketFileByTicket on supportTicketFile (ticketId);
CREATE INDEX earlierGoalByHousehold on earlierGoal (householdId);
CREATE INDEX earlierGoalByNewGoal on earlierGoal (newGoalId) where newGoalId is not null;
CREATE INDEX earlierGoalAllocationByAccount on earlierGoalAllocation (accountId);
CREATE INDEX transactionByEarlierGoal on "transaction" (earlierGoalId) where earlierGoalId is not null;
CREATE INDEX savingsGoalByHousehold on savingsGoal (householdId);
CREATE INDEX savingsGoalEventByGoal
      on savingsGoalEvent (goalId, householdId, isSplit, accountId, type, includeInBudget, date, cents);
CREATE INDEX savingsGoalEventByAccount on savingsGoalEvent (accountId, householdId, isSplit, goalId, cents);
CREATE INDEX savingsGoalEventToCover on savingsGoalEvent (accountId, householdId) where isExternal = 1;
CREATE INDEX savingsGoalLinkByGoal on savingsGoalLink (goalId);
CREATE UNIQUE INDEX savingsGoalPlanByBucket on savingsGoalPlan (goalId, ifnull(accountId, ''), month, isOnwards);
CREATE INDEX savingsGoalPlanByAccount on savingsGoalPlan (accountId);
CREATE INDEX savingsGoalCoverByAccount on savingsGoalCover (accountId);
CREATE INDEX savingsGoalCoveredEventByEvent on savingsGoalCoveredEvent (eventId);
CREATE INDEX creditReportLinkByHousehold on creditReportLink (householdId);
CREATE INDEX liabilityByHousehold on liability (householdId);
CREATE INDEX liabilityByLink on liability (linkId);
CREATE INDEX liabilityStatementByHousehold on liabilityStatement (householdId, dueDate);
CREATE INDEX creditScoreByHousehold on creditScore (householdId);
CREATE INDEX recurringStreamByHousehold on recurringStream (householdId);
CREATE INDEX recurringMatchByHousehold on recurringMatch (householdId, date);
CREATE INDEX debtPaydownBudgetByHousehold on debtPaydownBudget (householdId);
CREATE INDEX ruleByPosition on rule (householdId, position);
CREATE INDEX ruleApplicationByRule on ruleApplication (ruleId, appliedAt);
CREATE UNIQUE INDEX budgetAmountByOwner
      on budgetAmount (householdId, ifnull(categoryId, ''), ifnull(categoryGroupId, ''), month, isOnwards);
CREATE INDEX budgetAmountByCategory on budgetAmount (categoryId);
CREATE INDEX budgetAmountByGroup on budgetAmount (categoryGroupId);
CREATE INDEX budgetRolloverByHousehold on budgetRollover (householdId);
CREATE INDEX budgetRolloverByCategory on budgetRollover (categoryId);
CREATE INDEX budgetRolloverByGroup on budgetRollover (categoryGroupId);
CREATE INDEX savedReportByHousehold on savedReport (householdId);
CREATE INDEX receiptByCreation on receipt (householdId, createdAt, id);
CREATE INDEX receiptByPicture on receipt (pictureId) where pictureId is not null;
CREATE INDEX receiptByThumbnail on receipt (thumbnailId) where thumbnailId is not null;
CREATE INDEX receiptItemByReceipt on receiptItem (receiptId);
CREATE INDEX receiptItemByCategory on receiptItem (categoryId);
CREATE INDEX itemCategoryByCategory on itemCategory (categoryId);
CREATE UNIQUE INDEX trustedSenderByEmail on trustedSender (emailKey) where verifiedAt is not null;
CREATE INDEX reviewCheckinByMember on reviewCheckin (userId, reviewType, reviewStartDate);
CREATE INDEX reviewCheckinByHousehold on reviewCheckin (householdId);
CREATE INDEX insightRunByHousehold on insightRun (householdId, createdAt);
CREATE INDEX insightByHousehold on insight (householdId);
CREATE INDEX insightByRun on insight (runId);
CREATE INDEX insightByMerchant on insight (merchantId);
CREATE INDEX insightByRelatedMerchant on insight (relatedMerchantId);
CREATE INDEX assistantThreadByHousehold on assistantThread (householdId);
CREATE INDEX assistantThreadByUser on assistantThread (userId, lastMessageSentAt);
CREATE INDEX assistantMessageByHousehold on assistantMessage (householdId);
CREATE INDEX assistantMessageByThread on assistantMessage (threadId, id);
CREATE INDEX assistantFeedbackByHousehold on assistantFeedback (householdId);
CREATE INDEX assistantFeedbackByMessage on assistantFeedback (messageId);
CREATE INDEX assistantFeedbackByUser on assistantFeedback (userId);
CREATE INDEX smartPromptByHousehold on smartPrompt (householdId);
CREATE INDEX accessGrantByHousehold on accessGrant (householdId);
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
CREATE TRIGGER searchTotalSpent after update of count on searchTotal when new.count = 0 begin
      delete from searchTotal where (householdId, merchantId, categoryId, accountId, hideFromReports, parentId, statement, notes) = (new.householdId, new.merchantId, new.categoryId, new.accountId, new.hideFromReports, new.parentId, new.statement, new.notes);
    end;
CREATE TRIGGER searchAdded after insert on "transaction" begin 
  insert into searchTotal (householdId, merchantId, categoryId, accountId, hideFromReports, parentId, statement, notes, count, cents) select 
  new.householdId, new.merchantId, new.categoryId, new.accountId, new.hideFromReports,
  ifnull(new.parentId, ''), replace(replace(replace(replace(replace(replace(replace(replace(replace(replace(replace(replace(ifnull(new.statement, ''), '1', '0'), '2', '0'), '3', '0'), '4', '0'), '5', '0'), '6', '0'), '7', '0'), '8', '0'), '9', '0'), '00', '0'), '00', '0'), '00', '0'), replace(replace(replace(replace(replace(replace(replace(replace(replace(replace(replace(replace(ifnull(new.notes, ''), '1', '0'), '2', '0'), '3', '0'), '4', '0'), '5', '0'), '6', '0'), '7', '0'), '8', '0'), '9', '0'), '00', '0'), '00', '0'), '00', '0'), 1, new.cents where not new.hasSplits
    on conflict do update set count = count + 1, cents = cents + excluded.cents;
 end;
CREATE TRIGGER searchDeleted after delete on "transaction" begin 
  update searchTotal set count = count - 1, cents = cents - old.cents
    where not old.hasSplits and (householdId, merchantId, categoryId, accountId, hideFromReports, parentId, statement, notes) = (
  old.householdId, old.merchantId, old.categoryId, old.accountId, old.hideFromReports,
  ifnull(old.parentId, ''), replace(replace(replace(replace(replace(replace(replace(replace(replace(replace(replace(replace(ifnull(old.statement, ''), '1', '0'), '2', '0'), '3', '0'), '4', '0'), '5', '0'), '6', '0'), '7', '0'), '8', '0'), '9', '0'), '00', '0'), '00', '0'), '00', '0'), replace(replace(replace(replace(replace(replace(replace(replace(replace(replace(replace(replace(ifnull(old.notes, ''), '1', '0'), '2', '0'), '3', '0'), '4', '0'), '5', '0'), '6', '0'), '7', '0'), '8', '0'), '9', '0'), '00', '0'), '00', '0'), '00', '0'));
 end;
CREATE TRIGGER searchChanged
      after update of merchantId, categoryId, accountId, hideFromReports, hasSplits, cents, statement, notes
      on "transaction"
      begin 
  update searchTotal set count = count - 1, cents = cents - old.cents
    where not old.hasSplits and (householdId, merchantId, categoryId, accountId, hideFromReports, parentId, statement, notes) = (
  old.householdId, old.merchantId, old.categoryId, old.accountId, old.hideFromReports,
  ifnull(old.parentId, ''), replace(replace(replace(replace(replace(replace(replace(replace(replace(replace(replace(replace(ifnull(old.statement, ''), '1', '0'), '2', '0'), '3', '0'), '4', '0'), '5', '0'), '6', '0'), '7', '0'), '8', '0'), '9', '0'), '00', '0'), '00', '0'), '00', '0'), replace(replace(replace(replace(replace(replace(replace(replace(replace(replace(replace(replace(ifnull(old.notes, ''), '1', '0'), '2', '0'), '3', '0'), '4', '0'), '5', '0'), '6', '0'), '7', '0'), '8', '0'), '9', '0'), '00', '0'), '00', '0'), '00', '0'));
 
  insert into searchTotal (householdId, merchantId, categoryId, accountId, hideFromReports, parentId, statement, notes, count, cents) select 
  new.householdId, new.merchantId, new.categoryId, new.accountId, new.hideFromReports,
  ifnull(new.parentId, ''), replace(replace(replace(replace(replace(replace(replace(replace(replace(replace(replace(replace(ifnull(new.statement, ''), '1', '0'), '2', '0'), '3', '0'), '4', '0'), '5', '0'), '6', '0'), '7', '0'), '8', '0'), '9', '0'), '00', '0'), '00', '0'), '00', '0'), replace(replace(replace(replace(replace(replace(replace(replace(replace(replace(replace(replace(ifnull(new.notes, ''), '1', '0'), '2', '0'), '3', '0'), '4', '0'), '5', '0'), '6', '0'), '7', '0'), '8', '0'), '9', '0'), '00', '0'), '00', '0'), '00', '0'), 1, new.cents where not new.hasSplits
    on conflict do update set count = count + 1, cents = cents + excluded.cents;
 end;
CREATE TRIGGER accountDeleted after delete on account begin
      delete from transactionTotal where householdId = old.householdId and accountId = old.id;
    end;
CREATE TRIGGER transactionTotalSpent after update of count on transactionTotal when new.count = 0 begin
      delete from transactionTotal
        where (householdId, merchantId, accountId, hideFromReports)
          = (new.householdId, new.merchantId, new.accountId, new.hideFromReports);
    end;
