namespace Eightfold.Server;

/// <summary>Sends the account's data. Also handles what belongs to no other feature: name, avatar, formations and the tutorial.</summary>
public sealed class AccountFeature : Feature
{
    /// <summary>
    /// Kinds of unique keys in the account database: the player's name, and its normalised form, which similar-looking
    /// names share.
    /// </summary>
    private const string NameKeyKind = "name", NormalizedNameKeyKind = "look";

    private const int FirstHeroId = 0;

    /// <summary>Maximum number of random names tried for a new player. If all are taken, the account id becomes part of the name.</summary>
    private const int MaxNameAttempts = 20;

    /// <summary>Normalised names of the bots.</summary>
    private HashSet<string> NormalizedBotNames => field ??= [.. Server.ArenaLeaderboard.Bots.Select(bot => NameNormalizer.Normalize(bot.PlayerName))];

    public AccountFeature()
    {
        On(OpCode.PLAYER_GET_DATA, GetData);
        On(OpCode.PLAYER_CHANGE_NAME, ChangeName);
        On(OpCode.PLAYER_CHANGE_LANGUAGE, ChangeLanguage);
        On(OpCode.PLAYER_CHANGE_AVATAR, ChangeAvatar);
        On(OpCode.PLAYER_CHANGE_HERO_SHOW, ChangeMainHero);
        On(OpCode.PLAYER_CHANGE_TUTORIAL, ChangeTutorial);
        On(OpCode.PLAYER_CHANGE_PENDING_PURCHASE_STATE, ChangePendingPurchase);
        On(OpCode.HERO_CHANGE_FORMATION, ChangeFormation);
        RegisterPart(PlayerDataType.BASIC_INFO, request =>
        {
            request.Account.Info.Regenerate(Server.RuleBook);
            request.Answer.PutJson(request.Account.Info);
        });
        RegisterPart<PlayerHeroes>(PlayerDataType.HERO_COLLECTION);
        RegisterPart<PlayerInventory>(PlayerDataType.INVENTORY);
        RegisterPart<PlayerCampaign>(PlayerDataType.CAMPAIGN);
        RegisterPart<PlayerPets>(PlayerDataType.PET_COLLECTION);
        RegisterPart(PlayerDataType.SERVER_FEATURE, request => request.Answer.PutJson(ListFeatures()));
    }

    /// <summary>Lists the features and the campaign stages that unlock them. Cheats are only available to developers.</summary>
    private List<ServerFeature> ListFeatures()
    {
        var rules = Server.GetTable(AssetPaths.FeatureRequirements);
        return [.. Enum.GetValues<FeatureType>().Where(feature => feature != FeatureType.CHEAT || Server.IsForDevelopers).Select(feature =>
            rules.GetRequirement(feature) is { RequiredStageId: > 0 and var stage }
                ? new ServerFeature { FeatureId = feature, State = ServerFeatureState.OPEN_BY_CAMPAIGN, RequiredStageId = stage }
                : new ServerFeature { FeatureId = feature, State = ServerFeatureState.OPEN })];
    }

    protected internal override void InitializeAccount(Account account)
    {
        var info = account.Info;
        info.ServerId = ConnectionFeature.ServerId;
        info.Name = PickName(account);
        info.CreatedTime = Server.Now;
        info.OwnedAvatarIds.Add(0);
        (info.Money[MoneyType.Stamina], info.Money[MoneyType.PVPTicket]) = (info.MaxStamina(Server.RuleBook), info.MaxArenaTickets(Server.RuleBook));
        info.LastRegenTimes = new() { [MoneyType.Stamina] = Server.Now, [MoneyType.PVPTicket] = Server.Now };
        if (!account.Heroes.IsUnlocked(FirstHeroId)) account.Heroes.AddNewHero(FirstHeroId, Server.RuleBook);
    }

    /// <summary>Restores the name and the first hero if their records were lost to disk damage.</summary>
    protected internal override void OnGameStarted(Account account)
    {
        if (account.Info.Name.Length == 0) InitializeAccount(account);
        if (account.Heroes.Heroes.Count == 0) account.Heroes.AddNewHero(FirstHeroId, Server.RuleBook);
    }

    protected internal override void BeginDay(Account account) => account.Info.VipIapDailyRewardStates.Clear();

    /// <summary>Sends the requested parts of the account. Parts that are too long are left out, so that the player can still log in.</summary>
    private LogicCode GetData(Request request)
    {
        var (requested, sent, answer) = (PlayerDataMask.Read(request.Body), new PlayerDataMask(), request.Answer);
        request.ContainsState = true;
        var begin = answer.WritePosition;
        sent.Serialize(answer);
        foreach (var (type, write) in Server.AccountParts.Where(block => requested.Has(block.Key)))
        {
            var position = answer.WritePosition;
            write(request);
            if (answer.HasOverflowed)
            {
                Log.Error($"{type} of account {request.Account.Id} is too large to send");
                answer.SetWritePosition(position);
            }
            else sent = sent.With((int)type);
        }
        var end = answer.WritePosition;
        answer.SetWritePosition(begin);
        sent.Serialize(answer);
        answer.SetWritePosition(end);
        return LogicCode.SUCCESS;
    }

    /// <summary>Changes the player's name. The first change is free.</summary>
    private LogicCode ChangeName(Request request)
    {
        var name = request.Body.GetString(isShortString: true).Trim();
        if (!Server.RuleBook.AccountRules.IsValidName(name)) return LogicCode.PLAYER_NAME_FORMAT_INVALID;
        if (IsTaken(name, request.Account)) return LogicCode.PLAYER_NAME_ALREADY_EXISTED;
        var info = request.Account.Info;
        if (!Server.Treasury.TryPay(request.Account, info.NameChangeCost(Server.RuleBook))) return LogicCode.NOT_ENOUGH_RESOURCES;
        Server.Accounts.RemoveKey(NameKeyKind, GetCaseInsensitiveKey(info.Name));
        Server.Accounts.RemoveKey(NormalizedNameKeyKind, NameNormalizer.Normalize(info.Name));
        SetNameKeys(request.Account, name);
        info.Name = name;
        info.NameChangeCount++;
        return LogicCode.SUCCESS;
    }

    private static LogicCode ChangeLanguage(Request request)
    {
        request.Account.Info.Language = request.Body.GetString(isShortString: true);
        return LogicCode.SUCCESS;
    }

    private LogicCode ChangeAvatar(Request request)
    {
        var info = request.Account.Info;
        var avatarId = request.Body.GetInt();
        if (!request.Account.HasAvatar(avatarId, Server.RuleBook)) return LogicCode.INVALID_INPUT_DATA;
        info.AvatarId = avatarId;
        return LogicCode.SUCCESS;
    }

    private static LogicCode ChangeMainHero(Request request)
    {
        var heroes = request.Account.Heroes;
        var heroId = request.Body.GetByte();
        if (!heroes.IsUnlocked(heroId)) return LogicCode.HERO_NOT_FOUND;
        heroes.SelectedHeroId = heroId;
        return LogicCode.SUCCESS;
    }

    private static LogicCode ChangeTutorial(Request request)
    {
        request.Account.Info.TutorialStep = request.Body.GetInt();
        return LogicCode.SUCCESS;
    }

    private static LogicCode ChangePendingPurchase(Request request)
    {
        request.Account.Info.PendingPurchaseState = request.Body.GetInt();
        return LogicCode.SUCCESS;
    }

    private static LogicCode ChangeFormation(Request request)
    {
        var heroes = request.Account.Heroes;
        var mode = (TypeMode)request.Body.GetByte();
        var formation = request.Body.GetByteList();
        if (!formation.TrueForAll(heroes.IsUnlocked)) return LogicCode.HERO_NOT_FOUND;
        if (!Enum.IsDefined(mode) || !heroes.IsValidTeam(formation)) return LogicCode.INVALID_INPUT_DATA;
        heroes.SetFormation(mode, formation);
        return LogicCode.SUCCESS;
    }

    /// <summary>Finds accounts by the beginning of the player's name.</summary>
    internal List<long> FindByName(string name, int limit) =>
        name.Length == 0 ? [] : Server.Accounts.Store.FindByPrefix(NameKeyKind, GetCaseInsensitiveKey(name), limit);

    /// <summary>Picks a free random name for a new account.</summary>
    private string PickName(Account account)
    {
        var names = Server.GetTable(AssetPaths.NameCollection);
        var name = Enumerable.Range(0, MaxNameAttempts).Select(_ => names.GetRandomFullName(Server.Random))
            .FirstOrDefault(candidate => !IsTaken(candidate, account))
            ?? $"Hero {account.Id}";
        SetNameKeys(account, name);
        return name;
    }

    private void SetNameKeys(Account account, string name)
    {
        Server.Accounts.SetKey(NameKeyKind, GetCaseInsensitiveKey(name), account);
        Server.Accounts.SetKey(NormalizedNameKeyKind, NameNormalizer.Normalize(name), account);
    }

    /// <summary>Whether another player or a bot has this name, or one that looks like it.</summary>
    private bool IsTaken(string name, Account account)
    {
        var normalized = NameNormalizer.Normalize(name);
        return Server.Accounts.FindByKey(NameKeyKind, GetCaseInsensitiveKey(name)) is { } owner && owner != account
            || Server.Accounts.FindByKey(NormalizedNameKeyKind, normalized) is { } lookAlike && lookAlike != account
            || NormalizedBotNames.Contains(normalized);
    }

    /// <summary>Case-insensitive key of a name.</summary>
    private static string GetCaseInsensitiveKey(string name) => name.ToUpperInvariant();
}
