namespace Eightfold;

/// <summary>Loads parts of the account, and sends changes of general settings such as name, avatar and team.</summary>
public static class AccountDataHandler
{
    /// <summary>Parts without which the game can't be played.</summary>
    private static readonly PlayerDataType[] Needed = [PlayerDataType.BASIC_INFO, PlayerDataType.HERO_COLLECTION, PlayerDataType.INVENTORY];

    /// <summary>Reloads parts of the account. <see cref="AccountSignals.GetDataPlayer"/> is posted when they were installed.</summary>
    public static void GetPlayerData(params ReadOnlySpan<PlayerDataType> types) => GetPlayerData(null, types);

    public static void GetPlayerData(Action<AbstractLogicCode>? callback, params ReadOnlySpan<PlayerDataType> types) =>
        Requests.AskQuietly<PlayerDataInbound>(OpCode.PLAYER_GET_DATA, PlayerDataMask.Of(types), answer => Receive(answer, callback));

    /// <summary>Reloads parts of the account and blocks input until they have arrived.</summary>
    public static void AwaitPlayerData(params ReadOnlySpan<PlayerDataType> types) =>
        Requests.AskForAnswer<PlayerDataInbound>(OpCode.PLAYER_GET_DATA, PlayerDataMask.Of(types), answer => Receive(answer));

    /// <param name="answered">Receives the result: success, or why the name was refused.</param>
    public static void SetName(string name, Action<LogicCode> answered) =>
        Requests.AskForAnswer<LogicCodeInBound>(OpCode.PLAYER_CHANGE_NAME, new UnknownOutbound().PutString(name), answer =>
        {
            if (answer.IsSuccess)
            {
                var info = DataAccountPlayer.Own.Info;
                ResourcesUtil.Instance.SubCost(info.NameCost(DataAccountPlayer.Rules));
                info.NameChangeCount++;
                info.SetName(name);
            }
            answered(answer.LogicCode);
        });

    public static void SetAvatar(int avatarId, Action changed) => Requests.Ask(OpCode.PLAYER_CHANGE_AVATAR, new UnknownOutbound().PutInt(avatarId), () =>
    {
        DataAccountPlayer.Own.Info.SetAvatar(avatarId);
        changed();
    });

    /// <summary>Sets the language of the server's messages to the player.</summary>
    public static void SetLanguage(string language)
    {
        DataAccountPlayer.Own.Info.Language = language;
        Requests.Tell(OpCode.PLAYER_CHANGE_LANGUAGE, new UnknownOutbound().PutString(language));
    }

    public static void SetMainHero(int heroId, Action? changed = null) =>
        Requests.Ask(OpCode.PLAYER_CHANGE_HERO_SHOW, new UnknownOutbound().PutByte(heroId), () =>
        {
            DataAccountPlayer.PlayerHeroes!.SetCurrentHero(heroId);
            changed?.Invoke();
            AccountSignals.ChangeMainHero.Post();
        });

    /// <summary>Sets the player's team for a mode.</summary>
    public static void ChangeListHeroInformation(TypeMode typeMode, List<int> heroIds)
    {
        DataAccountPlayer.PlayerHeroes!.AddOrReplaceFormation(typeMode, heroIds);
        Requests.Tell(OpCode.HERO_CHANGE_FORMATION, new UnknownOutbound().PutByte((int)typeMode).PutByteList(heroIds), (int)typeMode,
            late: static () => GetPlayerData(PlayerDataType.HERO_COLLECTION));
    }

    public static void ChangeTutorialStep(int step, bool isSkip, int trackingStepId) =>
        Requests.Tell(OpCode.PLAYER_CHANGE_TUTORIAL, new UnknownOutbound().PutInt(step).PutBool(isSkip).PutInt(trackingStepId));

    public static void ChangePendingPurchaseState(int state)
    {
        DataAccountPlayer.Own.Info.PendingPurchaseState = state;
        Requests.Tell(OpCode.PLAYER_CHANGE_PENDING_PURCHASE_STATE, new UnknownOutbound().PutInt(state));
    }

    public static void DeleteAccount() => Requests.Ask(OpCode.DELLETE_ACCOUNT, succeeded: () =>
    {
        DataAccountPlayer.ClearDataLocal();
        SceneHelper.ToSceneLoading();
    });

    private static void Receive(PlayerDataInbound answer, Action<AbstractLogicCode>? callback = null)
    {
        if (answer.IsSuccess) TakeOver(answer);
        callback?.Invoke(answer);
        AccountSignals.GetDataPlayer.Post(answer);
    }

    private static void TakeOver(PlayerDataInbound answer)
    {
        // The response may lack changes that the player made after the request.
        var isOld = NetworkController.Instance.Requests.IsAhead;
        DataAccountPlayer.SyncData(answer);
        AccountSignals.TakenOver.Post(answer);
        if (isOld) GetPlayerData(PlayerDataType.BASIC_INFO, PlayerDataType.HERO_COLLECTION);
        // Without these parts the game can't go on, so the player is asked to retry.
        if (Needed.Any(answer.Broken.Contains))
            SessionSignals.Stuck.Post(new(Keys.PLEASE_CHECK_CONNECTION.Localize(), () => GetPlayerData([.. answer.Broken])));
    }
}
