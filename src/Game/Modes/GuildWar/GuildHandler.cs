namespace Eightfold;

/// <summary>Asks the server about guilds. What changes the player's own is followed by the guild as it is then.</summary>
public static class GuildHandler
{
    private static PlayerGuild Own => DataAccountPlayer.PlayerGuild!;

    /// <param name="text">The beginning of a name, or a number.</param>
    public static void Search(string text, Action<List<GuildSearchInfo>> found) => Requests.Ask<GuildSearchInbound>(
        OpCode.GUILD_SEARCH, new UnknownOutbound().PutString(text).PutBool(!int.TryParse(text, out _)), answer => found(answer.GuildInfos));

    public static void Recommend(Action<List<GuildSearchInfo>> found) =>
        Requests.Ask<GuildSearchInbound>(OpCode.GUILD_SEARCH_RECOMMENDATION, null, answer => found(answer.GuildInfos));

    /// <param name="asked">The master has to decide.</param>
    /// <param name="refused">It is full by now, or there is none any more.</param>
    public static void Join(GuildSearchInfo guild, Action asked, Action refused) =>
        Requests.Ask<LogicCodeAndBoolInBound>(OpCode.GUILD_REQUEST_JOIN, new UnknownOutbound().PutInt(guild.GuildId), answer =>
        {
            if (answer.BooleanReceived) Follow();
            else asked();
        }, refused);

    public static void JoinAny() => Requests.Ask(OpCode.GUILD_AUTO_JOIN, succeeded: Follow);

    public static void Create(string name, int emblem, bool isPublic, string description, Action created)
    {
        var body = new UnknownOutbound().PutString(name).PutInt(emblem).PutBool(isPublic).PutBool(description.Length > 0);
        if (description.Length > 0) body.PutString(description);
        Requests.Ask(OpCode.GUILD_CREATE, body, () =>
        {
            ResourcesUtil.Instance.SubCost(Loaders.GuildConfigData.Get()!.CreateGuildCost);
            Follow();
            created();
        });
    }

    public static void Leave() => AskAsMember<LogicCodeInBound>(OpCode.GUILD_LEAVE, new UnknownOutbound(), _ =>
    {
        Own.OnLeaveGuild(GameManager.GetCurrentTime());
        Follow();
    });

    public static void Kick(long member) => Ask(OpCode.GUILD_MEMBER_KICK, new UnknownOutbound().PutLong(member));

    public static void Promote(long member) => Ask(OpCode.GUILD_MEMBER_PROMOTE, new UnknownOutbound().PutLong(member));

    public static void ChangeInfo(int emblem, string description) => Ask(OpCode.GUILD_INFO_CHANGE, new UnknownOutbound().PutInt(emblem).PutString(description));

    public static void Decide(long player, bool isAccepted) => Ask(OpCode.GUILD_APPLICATION_MANAGE, new UnknownOutbound().PutLong(player).PutBool(isAccepted));

    public static void RefuseAll() => Ask(OpCode.GUILD_ALL_APPLICATION_REJECT, new UnknownOutbound());

    public static void ChooseTime(GuildWarStartTime time, Action chosen) =>
        Requests.Ask(OpCode.GUILD_WAR_START_TIME_SELECT, new UnknownOutbound().PutByte(time.Id), () =>
        {
            Follow();
            chosen();
        });

    public static void PlayStage(int stage, Action started) =>
        AskAsMember<LogicCodeInBound>(OpCode.GUILD_WAR_STAGE_PLAY, new UnknownOutbound().PutInt(stage), _ => started());

    /// <param name="report">What was done in the battle.</param>
    /// <param name="told">Whatever the server says: a battle that came too late has given
    /// nothing, nor has that of somebody who was sent away meanwhile.</param>
    public static void CompleteStage(Outbound report, Action<GuildWarBattleComplete> told) => Requests.AskForAnswer<GuildWarBattleCompleteInbound>(
        OpCode.GUILD_WAR_STAGE_COMPLETE, report, answer =>
        {
            if (!answer.IsSuccess) Follow();
            else if (LiveEvents.GuildWar.Player is { } own)
            {
                (own.War.PlayerDonations, own.War.CurrentGuildStageId) = (answer.Result.PlayerDonations, answer.Result.CurrentStageId);
                if (!own.PlayedStageIds.Contains(answer.Result.StageId)) own.PlayedStageIds.Add(answer.Result.StageId);
            }
            told(answer.Result);
        });

    public static void ClaimStage(int stage, Action claimed) =>
        AskAsMember<FullRewardInbound>(OpCode.GUILD_WAR_STAGE_REWARD_CLAIM, new UnknownOutbound().PutInt(stage), answer =>
        {
            LiveEvents.GuildWar.Player?.ClaimedStageIds.Add(stage);
            ResourcesUtil.Instance.ReceiveAndShow(answer.FullReward);
            claimed();
        });

    /// <summary>The guild as it is now, who applies to it, and the player's part in its war.</summary>
    public static void Renew()
    {
        GameEventHandler.GetPlayerEventData(GameEventType.GUILD_WAR);
        AccountDataHandler.GetPlayerData(PlayerDataType.GUILD_BASIC_INFO, PlayerDataType.GUILD_APPLICATION);
    }

    /// <summary>The same once the player has changed it: until he sees that, he can't do it again.</summary>
    private static void Follow()
    {
        GameEventHandler.GetPlayerEventData(GameEventType.GUILD_WAR);
        AccountDataHandler.AwaitPlayerData(PlayerDataType.GUILD_BASIC_INFO, PlayerDataType.GUILD_APPLICATION);
    }

    /// <summary>Who was sent away meanwhile is told so, as he would be elsewhere.</summary>
    private static void AskAsMember<T>(OpCode opCode, Outbound body, Action<T> succeeded) where T : AbstractLogicCode, new() =>
        Requests.AskForAnswer<T>(opCode, body, answer =>
        {
            if (answer.IsSuccess) succeeded(answer);
            else if (answer.LogicCode == LogicCode.GUILD_NOT_FOUND) Follow();
            else Requests.Refuse(answer.LogicCode, Follow, () => AskAsMember(opCode, body, succeeded));
        });

    /// <summary>Also what is refused: who applied has joined another guild, or somebody else leads this one by now.</summary>
    private static void Ask(OpCode opCode, Outbound body) => Requests.Ask(opCode, body, Follow, refused: Follow);
}

public sealed class GuildSearchInbound : AbstractLogicCode
{
    public List<GuildSearchInfo> GuildInfos { get; private set; } = [];

    protected override void ReadOnSuccess(ByteBuf buffer) => GuildInfos = buffer.GetJson<List<GuildSearchInfo>>();
}

/// <summary>The record itself says how it went.</summary>
public sealed class GuildWarBattleCompleteInbound : AbstractLogicCode
{
    public GuildWarBattleComplete Result { get; private set; } = new();

    public override void Deserialize(ByteBuf buffer) => LogicCode = (Result = buffer.GetJson<GuildWarBattleComplete>()).LogicCode;
}
