namespace Eightfold;

/// <summary>Loads parts of the account, and sends changes of general settings such as name, avatar and team.</summary>
public static class AccountDataHandler
{
    /// <summary>Parts without which the game can't be played.</summary>
    private static readonly PlayerDataType[] RequiredParts = [PlayerDataType.BASIC_INFO, PlayerDataType.HERO_COLLECTION, PlayerDataType.INVENTORY];

    /// <summary>Requests parts of the account from the server. <see cref="AccountSignals.PartsRequestAnswered"/> is posted with the response.</summary>
    public static void RequestParts(params ReadOnlySpan<PlayerDataType> types) => RequestParts(null, types);

    public static void RequestParts(Action<ResultInbound>? callback, params ReadOnlySpan<PlayerDataType> types) =>
        Requests.AskInBackground<PlayerDataInbound>(OpCode.PLAYER_GET_DATA, PlayerDataMask.Of(types), response => OnResponse(response, callback));

    /// <summary>Requests parts of the account, and blocks input until the response arrives.</summary>
    public static void RequestPartsAndBlockInput(params ReadOnlySpan<PlayerDataType> types) =>
        Requests.AskForResult<PlayerDataInbound>(OpCode.PLAYER_GET_DATA, PlayerDataMask.Of(types), response => OnResponse(response));

    /// <param name="onResponse">Receives the result: success, or why the name was refused.</param>
    public static void SetName(string name, Action<LogicCode> onResponse) =>
        Requests.AskForResult<LogicCodeInBound>(OpCode.PLAYER_CHANGE_NAME, new OutboundBuilder().PutString(name), response =>
        {
            if (response.IsSuccess)
            {
                var info = DataAccountPlayer.Account.Info;
                ResourcesUtil.Instance.TryPay(info.NameChangeCost(DataAccountPlayer.Rules));
                info.NameChangeCount++;
                info.SetName(name);
            }
            onResponse(response.LogicCode);
        });

    public static void SetAvatar(int avatarId, Action onChanged) => Requests.Ask(OpCode.PLAYER_CHANGE_AVATAR, new OutboundBuilder().PutInt(avatarId), () =>
    {
        DataAccountPlayer.Account.Info.SetAvatar(avatarId);
        onChanged();
    });

    /// <summary>Reports the player's language. The server only stores it: it sends text keys, which the client localises.</summary>
    public static void SetLanguage(string language)
    {
        DataAccountPlayer.Account.Info.Language = language;
        Requests.ReportValue(OpCode.PLAYER_CHANGE_LANGUAGE, new OutboundBuilder().PutString(language));
    }

    public static void SetMainHero(int heroId, Action? onChanged = null) =>
        Requests.Ask(OpCode.PLAYER_CHANGE_HERO_SHOW, new OutboundBuilder().PutByte(heroId), () =>
        {
            DataAccountPlayer.PlayerHeroes!.SelectHero(heroId);
            onChanged?.Invoke();
            AccountSignals.MainHeroChanged.Post();
        });

    /// <summary>Sets the player's team for a mode.</summary>
    public static void SetFormation(TypeMode typeMode, List<int> heroIds)
    {
        DataAccountPlayer.PlayerHeroes!.SetFormation(typeMode, heroIds);
        Requests.ReportValue(OpCode.HERO_CHANGE_FORMATION, new OutboundBuilder().PutByte((int)typeMode).PutByteList(heroIds), (int)typeMode,
            onLateSuccess: static () => RequestParts(PlayerDataType.HERO_COLLECTION));
    }

    /// <param name="step">Step from which the tutorial continues after a restart of the game.</param>
    /// <param name="trackingStepId">Step that the player has reached, for analytics.</param>
    public static void ReportTutorialStep(int step, bool isSkip, int trackingStepId) =>
        Requests.ReportValue(OpCode.PLAYER_CHANGE_TUTORIAL, new OutboundBuilder().PutInt(step).PutBool(isSkip).PutInt(trackingStepId));

    /// <summary>Stores the state of an unfinished purchase with the account.</summary>
    public static void SetPendingPurchaseState(int state)
    {
        DataAccountPlayer.Account.Info.PendingPurchaseState = state;
        Requests.ReportValue(OpCode.PLAYER_CHANGE_PENDING_PURCHASE_STATE, new OutboundBuilder().PutInt(state));
    }

    public static void DeleteAccount() => Requests.Ask(OpCode.DELETE_ACCOUNT, onSuccess: () =>
    {
        DataAccountPlayer.SignOut();
        SceneHelper.ReturnToTitle();
    });

    private static void OnResponse(PlayerDataInbound response, Action<ResultInbound>? callback = null)
    {
        if (response.IsSuccess) Install(response);
        callback?.Invoke(response);
        AccountSignals.PartsRequestAnswered.Post(response);
    }

    private static void Install(PlayerDataInbound response)
    {
        // The response may lack changes that the player made after the request.
        var isOutdated = NetworkController.Instance.Requests.HasUnconfirmedChanges;
        DataAccountPlayer.InstallParts(response);
        AccountSignals.AccountPartsInstalled.Post(response);
        if (isOutdated) RequestParts(PlayerDataType.BASIC_INFO, PlayerDataType.HERO_COLLECTION);
        // Without the required parts the game can't continue, so the player is asked to retry.
        if (RequiredParts.Any(response.FailedParts.Contains))
            SessionSignals.ConnectionFailed.Post(new(TextKeys.PLEASE_CHECK_CONNECTION.Localize(), () => RequestParts([.. response.FailedParts])));
    }
}
