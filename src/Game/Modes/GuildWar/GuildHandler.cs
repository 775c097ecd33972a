namespace Eightfold;

/// <summary>Requests to the server about guilds. After a change of the player's own guild, its data is reloaded.</summary>
public static class GuildHandler
{
    private static PlayerGuild OwnGuild => DataAccountPlayer.PlayerGuild!;

    /// <param name="nameOrId">Beginning of the guild's name, or its id.</param>
    public static void Search(string nameOrId, Action<List<GuildSearchInfo>> found) => Requests.Ask<GuildSearchInbound>(
        OpCode.GUILD_SEARCH, new OutboundBuilder().PutString(nameOrId).PutBool(!int.TryParse(nameOrId, out _)), answer => found(answer.GuildInfos));

    public static void Recommend(Action<List<GuildSearchInfo>> found) =>
        Requests.Ask<GuildSearchInbound>(OpCode.GUILD_SEARCH_RECOMMENDATION, null, answer => found(answer.GuildInfos));

    /// <param name="applied">Called if the guild's master has to accept the application first.</param>
    /// <param name="refused">Called if the guild is full or doesn't exist any more.</param>
    public static void Join(GuildSearchInfo guild, Action applied, Action refused) =>
        Requests.Ask<FlagInbound>(OpCode.GUILD_REQUEST_JOIN, new OutboundBuilder().PutInt(guild.GuildId), answer =>
        {
            if (answer.Flag) ReloadAfterChange();
            else applied();
        }, refused);

    public static void JoinAny() => Requests.Ask(OpCode.GUILD_AUTO_JOIN, onSuccess: ReloadAfterChange);

    public static void Create(string name, int emblemId, bool isPublic, string description, Action created)
    {
        var body = new OutboundBuilder().PutString(name).PutInt(emblemId).PutBool(isPublic).PutBool(description.Length > 0);
        if (description.Length > 0) body.PutString(description);
        Requests.Ask(OpCode.GUILD_CREATE, body, () =>
        {
            ResourcesUtil.Instance.TryPay(AssetPaths.GuildConfigData.Get()!.CreationCost);
            ReloadAfterChange();
            created();
        });
    }

    public static void Leave() => SendAsMember<LogicCodeInBound>(OpCode.GUILD_LEAVE, new OutboundBuilder(), _ =>
    {
        OwnGuild.OnLeaveGuild(GameManager.GetCurrentTime());
        ReloadAfterChange();
    });

    public static void Kick(long memberId) => SendAndReload(OpCode.GUILD_MEMBER_KICK, new OutboundBuilder().PutLong(memberId));

    public static void Promote(long memberId) => SendAndReload(OpCode.GUILD_MEMBER_PROMOTE, new OutboundBuilder().PutLong(memberId));

    public static void ChangeInfo(int emblemId, string description) =>
        SendAndReload(OpCode.GUILD_INFO_CHANGE, new OutboundBuilder().PutInt(emblemId).PutString(description));

    public static void DecideApplication(long playerId, bool isAccepted) =>
        SendAndReload(OpCode.GUILD_APPLICATION_MANAGE, new OutboundBuilder().PutLong(playerId).PutBool(isAccepted));

    public static void RejectAllApplications() => SendAndReload(OpCode.GUILD_ALL_APPLICATION_REJECT, new OutboundBuilder());

    public static void ChooseWarTime(GuildWarStartTime time, Action chosen) =>
        Requests.Ask(OpCode.GUILD_WAR_START_TIME_SELECT, new OutboundBuilder().PutByte(time.Id), () =>
        {
            ReloadAfterChange();
            chosen();
        });

    public static void PlayStage(int stageId, Action started) =>
        SendAsMember<LogicCodeInBound>(OpCode.GUILD_WAR_STAGE_PLAY, new OutboundBuilder().PutInt(stageId), _ => started());

    /// <param name="report">Statistics of the battle.</param>
    /// <param name="completed">
    /// Called after success and failure. A battle that ended after the war, or after the player was removed from the
    /// guild, contributes nothing.
    /// </param>
    public static void ReportResult(Outbound report, Action<GuildWarBattleResponse> completed) => Requests.AskForResult<GuildWarBattleCompleteInbound>(
        OpCode.GUILD_WAR_STAGE_COMPLETE, report, answer =>
        {
            if (!answer.IsSuccess) ReloadAfterChange();
            else if (LiveEvents.GuildWar.TypedProgress is { } progress)
            {
                (progress.War.ContributionsByPlayer, progress.War.CurrentStageId) = (answer.Result.ContributionsByPlayer, answer.Result.CurrentStageId);
                if (!progress.PlayedStageIds.Contains(answer.Result.StageId)) progress.PlayedStageIds.Add(answer.Result.StageId);
            }
            completed(answer.Result);
        });

    public static void ClaimStageReward(int stageId, Action claimed) =>
        SendAsMember<FullRewardInbound>(OpCode.GUILD_WAR_STAGE_REWARD_CLAIM, new OutboundBuilder().PutInt(stageId), answer =>
        {
            LiveEvents.GuildWar.TypedProgress?.ClaimedStageIds.Add(stageId);
            ResourcesUtil.Instance.ReceiveAndShow(answer.FullReward);
            claimed();
        });

    /// <summary>Reloads the guild, its applications and the player's progress in the guild war.</summary>
    public static void Reload()
    {
        LiveEventRequests.RequestProgress(GameEventType.GUILD_WAR);
        AccountDataHandler.RequestParts(PlayerDataType.GUILD_BASIC_INFO, PlayerDataType.GUILD_APPLICATION);
    }

    /// <summary>
    /// Reloads the guild data after a change by the player. Input is blocked until the data has arrived, so that the
    /// player can't repeat the action.
    /// </summary>
    private static void ReloadAfterChange()
    {
        LiveEventRequests.RequestProgress(GameEventType.GUILD_WAR);
        AccountDataHandler.RequestPartsAndBlockInput(PlayerDataType.GUILD_BASIC_INFO, PlayerDataType.GUILD_APPLICATION);
    }

    /// <summary>
    /// Sends a request that requires membership. If the player was removed from the guild meanwhile, reloads the guild
    /// data, which shows a message about it.
    /// </summary>
    private static void SendAsMember<T>(OpCode opCode, Outbound body, Action<T> succeeded) where T : ResultInbound, new() =>
        Requests.AskForResult<T>(opCode, body, answer =>
        {
            if (answer.IsSuccess) succeeded(answer);
            else if (answer.LogicCode == LogicCode.GUILD_NOT_FOUND) ReloadAfterChange();
            else Requests.ReportRefusal(answer.LogicCode, ReloadAfterChange, () => SendAsMember(opCode, body, succeeded));
        });

    /// <summary>
    /// Sends a request and reloads the guild, also after an error: perhaps the applicant has joined another guild, or
    /// the player no longer leads this one.
    /// </summary>
    private static void SendAndReload(OpCode opCode, Outbound body) => Requests.Ask(opCode, body, ReloadAfterChange, onRefused: ReloadAfterChange);
}

/// <summary>Response with the guilds that were found.</summary>
public sealed class GuildSearchInbound : ResultInbound
{
    public List<GuildSearchInfo> GuildInfos { get; private set; } = [];

    protected override void ReadOnSuccess(ByteBuf buffer) => GuildInfos = buffer.GetJson<List<GuildSearchInfo>>();
}

/// <summary>Response to the result of a guild war battle. The JSON result itself contains the status code.</summary>
public sealed class GuildWarBattleCompleteInbound : ResultInbound
{
    public GuildWarBattleResponse Result { get; private set; } = new();

    public override void Deserialize(ByteBuf buffer) => LogicCode = (Result = buffer.GetJson<GuildWarBattleResponse>()).LogicCode;
}
