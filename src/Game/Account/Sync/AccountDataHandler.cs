namespace Eightfold;

/// <summary>Asks for parts of the account, and for the small changes that belong to no feature.</summary>
public sealed class AccountDataHandler : AbstractHandler
{
    /// <summary>Without these nobody can play.</summary>
    private static readonly PlayerDataType[] Needed = [PlayerDataType.BASIC_INFO, PlayerDataType.HERO_COLLECTION, PlayerDataType.INVENTORY];

    /// <summary>Who waits for which answer: those of one code come in the order of their requests.</summary>
    private readonly Dictionary<OpCode, Queue<Action<AbstractLogicCode>?>> _waiting = [];

    public AccountDataHandler(Connector connector) : base(connector)
    {
        RegisterReceiver(OpCode.PLAYER_GET_DATA, new PlayerDataInbound(), OnPlayerData);
        foreach (var opCode in (OpCode[])[OpCode.PLAYER_CHANGE_NAME, OpCode.PLAYER_CHANGE_AVATAR, OpCode.PLAYER_CHANGE_LANGUAGE,
                     OpCode.PLAYER_CHANGE_HERO_SHOW, OpCode.PLAYER_CHANGE_TUTORIAL, OpCode.PLAYER_CHANGE_PENDING_PURCHASE_STATE, OpCode.HERO_CHANGE_FORMATION])
            RegisterReceiver(opCode, new LogicCodeInBound(), answer => CallBack(opCode, answer));
        OnVipClaimed(OpCode.VIP_CLAIM_FIRST_TIME_REWARD, (account, level) => account.ClaimVipFirstReward(level), VipSignals.VipClaimFirstRewardSuccess);
        OnVipClaimed(OpCode.VIP_IAA_CLAIM_FIRST_TIME_REWARD, (account, level) => account.ClaimVipIAAFirstReward(level), VipSignals.VipIaaClaimFirstRewardSuccess);
        OnVipClaimed(OpCode.VIP_IAP_CLAIM_DAILY_REWARD, (account, level) => account.ClaimVipIAPDailyReward(level), VipSignals.VipIapClaimDailyRewardSuccess);
        OnVipShown(OpCode.VIP_CHANGE_DISPLAY_STATUS, account => account.ChangeShowVipStatus(), VipSignals.VipChangeShowStatusSuccess);
        OnVipShown(OpCode.VIP_IAA_CHANGE_DISPLAY_STATUS, account => account.ChangeShowVipIaaStatus(), VipSignals.VipIaaChangeShowStatusSuccess);
    }

    /// <summary>Set once an account has arrived on this connection.</summary>
    public bool IsReceivedPlayerData { get; private set; }

    /// <summary>Asks for these parts anew; <see cref="AccountSignals.GetDataPlayer"/> tells when they are there.</summary>
    public void GetPlayerData(params ReadOnlySpan<PlayerDataType> types) => Send(OpCode.PLAYER_GET_DATA, PlayerDataMask.Of(types), null);

    public void GetPlayerData(Action<AbstractLogicCode> callback, params ReadOnlySpan<PlayerDataType> types) =>
        Send(OpCode.PLAYER_GET_DATA, PlayerDataMask.Of(types), callback);

    public void SetName(string name, Action<AbstractLogicCode>? callback) =>
        Send(OpCode.PLAYER_CHANGE_NAME, new UnknownOutbound().PutString(name), callback);

    public void SetAvatar(int avatarId, Action<AbstractLogicCode>? callback) =>
        Send(OpCode.PLAYER_CHANGE_AVATAR, new UnknownOutbound().PutInt(avatarId), callback);

    public void SetLanguage(string language, Action<AbstractLogicCode>? callback) =>
        Send(OpCode.PLAYER_CHANGE_LANGUAGE, new UnknownOutbound().PutString(language), callback);

    public void SetMainHero(int heroId, Action<AbstractLogicCode>? callback) =>
        Send(OpCode.PLAYER_CHANGE_HERO_SHOW, new UnknownOutbound().PutByte(heroId), callback);

    /// <summary>Who fights in a mode from now on.</summary>
    public void ChangeListHeroInformation(TypeMode typeMode, List<int> heroIds, Action<AbstractLogicCode>? callback = null) =>
        Send(OpCode.HERO_CHANGE_FORMATION, new UnknownOutbound().PutByte((int)typeMode).PutByteList(heroIds), callback);

    public void ChangeTutorialStep(int step, bool isSkip, int trackingStepId, Action<AbstractLogicCode>? callback) =>
        Send(OpCode.PLAYER_CHANGE_TUTORIAL, new UnknownOutbound().PutInt(step).PutBool(isSkip).PutInt(trackingStepId), callback);

    public void ChangePendingPurchaseState(int state) =>
        Send(OpCode.PLAYER_CHANGE_PENDING_PURCHASE_STATE, new UnknownOutbound().PutInt(state), null);

    public void VipClaimFirstReward(int vipLevel) => TryResend(OpCode.VIP_CLAIM_FIRST_TIME_REWARD, new UnknownOutbound().PutInt(vipLevel));

    public void VipIAAClaimFirstReward(int vipLevel) => TryResend(OpCode.VIP_IAA_CLAIM_FIRST_TIME_REWARD, new UnknownOutbound().PutInt(vipLevel));

    public void VipIAPClaimDailyReward(int vipLevel) => TryResend(OpCode.VIP_IAP_CLAIM_DAILY_REWARD, new UnknownOutbound().PutInt(vipLevel));

    public void VipChangeDisplayStatus(bool isShow) => TryResend(OpCode.VIP_CHANGE_DISPLAY_STATUS, new UnknownOutbound().PutBool(isShow));

    public void VipIaaChangeDisplayStatus(bool isShow) => TryResend(OpCode.VIP_IAA_CHANGE_DISPLAY_STATUS, new UnknownOutbound().PutBool(isShow));

    private void Send(OpCode opCode, Outbound request, Action<AbstractLogicCode>? callback)
    {
        if (!Connector.IsConnected) return;
        if (!_waiting.TryGetValue(opCode, out var waiting)) _waiting[opCode] = waiting = [];
        waiting.Enqueue(callback);
        Connector.Send(opCode, request);
    }

    private void CallBack(OpCode opCode, AbstractLogicCode answer)
    {
        if (_waiting.TryGetValue(opCode, out var waiting) && waiting.TryDequeue(out var callback)) callback?.Invoke(answer);
    }

    private void OnPlayerData(PlayerDataInbound answer)
    {
        if (answer.IsSuccess)
        {
            DataAccountPlayer.SyncData(answer);
            IsReceivedPlayerData = true;
            // Half an account can't be played. The next answer comes in the same object: what is missing is noted now.
            PlayerDataType[] missing = [.. answer.Broken];
            if (Needed.Any(missing.Contains)) SessionNotices.Retry(Keys.PLEASE_CHECK_CONNECTION, () => GetPlayerData(missing));
        }
        CallBack(OpCode.PLAYER_GET_DATA, answer);
        AccountSignals.GetDataPlayer.Post(answer);
        answer.Data.Clear();
    }

    private void OnVipClaimed(OpCode opCode, Action<PlayerBasicInfo, int> claim, Signal claimed) =>
        RegisterReceiver(opCode, new FullRewardAndIntIdInbound(), answer =>
        {
            if (!Succeeded(answer)) return;
            SoundManager.Instance.PlayAudioSE(TypeSoundSE.ClaimReward);
            ResourcesUtil.Instance.ReceiveAndShow(answer.FullReward);
            claim(DataAccountPlayer.PlayerBasicInfo!, answer.Id);
            claimed.Post();
        });

    private void OnVipShown(OpCode opCode, Action<PlayerBasicInfo> change, Signal changed) =>
        RegisterReceiver(opCode, new LogicCodeInBound(), answer =>
        {
            if (!Succeeded(answer)) return;
            change(DataAccountPlayer.PlayerBasicInfo!);
            changed.Post();
        });

    private static bool Succeeded(AbstractLogicCode answer)
    {
        if (!answer.IsSuccess) PopupManager_uGUI.Instance.ShowLogicCode(answer.LogicCode);
        return answer.IsSuccess;
    }
}
