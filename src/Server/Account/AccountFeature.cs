namespace Eightfold.Server;

/// <summary>Sends the account, and keeps what belongs to no other feature: name, looks, formations, the tutorial.</summary>
public sealed class AccountFeature : Feature
{
    /// <summary>Marks of an account: its name, and what that looks like.</summary>
    private const string Names = "name", Looks = "look";

    private const int FirstHero = 0;

    /// <summary>Until a newcomer is called by his number.</summary>
    private const int NamesTried = 20;

    /// <summary>Of those who belong to the game.</summary>
    private HashSet<string> LooksOfPeople => field ??= [.. Server.Ladder.People.Select(person => NameLook.Of(person.PlayerName))];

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
        Sends(PlayerDataType.BASIC_INFO, request =>
        {
            request.Account.Info.Regenerate(Server.Book);
            request.Answer.PutJson(request.Account.Info);
        });
        Sends<PlayerHeroes>(PlayerDataType.HERO_COLLECTION);
        Sends<PlayerInventory>(PlayerDataType.INVENTORY);
        Sends<PlayerCampaign>(PlayerDataType.CAMPAIGN);
        Sends<PlayerPets>(PlayerDataType.PET_COLLECTION);
        Sends(PlayerDataType.SERVER_FEATURE, request => request.Answer.PutJson(Gates()));
    }

    /// <summary>Features open with the campaign, but for what only developers may do.</summary>
    private List<ServerFeature> Gates()
    {
        var rules = Server.Rules(Loaders.FeatureRequiredConfigAsset);
        return [.. Enum.GetValues<FeatureType>().Where(feature => feature != FeatureType.CHEAT || Server.IsForDevelopers).Select(feature =>
            rules.GetFeatureConfig(feature) is { StageRequired: > 0 and var stage }
                ? new ServerFeature { FeatureId = feature, State = ServerFeatureState.OPEN_BY_CAMPAIGN, StageCampaignRequired = stage }
                : new ServerFeature { FeatureId = feature, State = ServerFeatureState.OPEN })];
    }

    protected internal override void Prepare(Account account)
    {
        var info = account.Info;
        info.Server = ConnectionFeature.ServerId;
        info.Name = FindName(account);
        info.CreatedTime = Server.Now;
        info.AvatarOwned.Add(0);
        (info.Money[MoneyType.Stamina], info.Money[MoneyType.PVPTicket]) = (info.MaxStamina(Server.Book), info.MaxTickets(Server.Book));
        info.TimeRegenMoney = new() { [MoneyType.Stamina] = Server.Now, [MoneyType.PVPTicket] = Server.Now };
        if (!account.Heroes.IsUnlock(FirstHero)) account.Heroes.Join(FirstHero, Server.Book);
    }

    /// <summary>Who has lost a record to a damaged disk has at least what newcomers have.</summary>
    protected internal override void Start(Account account)
    {
        if (account.Info.Name.Length == 0) Prepare(account);
        if (account.Heroes.Heroes.Count == 0) account.Heroes.Join(FirstHero, Server.Book);
    }

    protected internal override void BeginDay(Account account) => account.Info.VipIapDailyRewardStates.Clear();

    /// <summary>What can't be sent is left out, so that nobody is kept from his account by a part of it.</summary>
    private LogicCode GetData(Request request)
    {
        var (wanted, sent, answer) = (PlayerDataMask.Read(request.Body), new PlayerDataMask(), request.Answer);
        request.IsOfItsTime = true;
        var begin = answer.WritePos;
        sent.Serialize(answer);
        foreach (var (type, write) in Server.Blocks.Where(block => wanted.Has(block.Key)))
        {
            var place = answer.WritePos;
            write(request);
            if (answer.HasOverflowed)
            {
                Log.Error($"{type} of the account {request.Account.Id} is too long to be sent");
                answer.GoTo(place);
            }
            else sent = sent.With((int)type);
        }
        var end = answer.WritePos;
        answer.GoTo(begin);
        sent.Serialize(answer);
        answer.GoTo(end);
        return LogicCode.SUCCESS;
    }

    /// <summary>The first one is free.</summary>
    private LogicCode ChangeName(Request request)
    {
        var name = request.Body.GetString(isShortString: true).Trim();
        if (!Server.Book.Account.IsGoodName(name)) return LogicCode.PLAYER_NAME_FORMAT_INVALID;
        if (IsTaken(name, request.Account)) return LogicCode.PLAYER_NAME_ALREADY_EXISTED;
        var info = request.Account.Info;
        if (!Server.Treasury.TryPay(request.Account, info.NameCost(Server.Book))) return LogicCode.NOT_ENOUGH_RESOURCES;
        Server.Accounts.Unmark(Names, Key(info.Name));
        Server.Accounts.Unmark(Looks, NameLook.Of(info.Name));
        MarkName(request.Account, name);
        info.Name = name;
        info.NumberChangeName++;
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
        var avatar = request.Body.GetInt();
        if (!request.Account.HasAvatar(avatar, Server.Book)) return LogicCode.INVALID_INPUT_DATA;
        info.Avatar = avatar;
        return LogicCode.SUCCESS;
    }

    private static LogicCode ChangeMainHero(Request request)
    {
        var heroes = request.Account.Heroes;
        var hero = request.Body.GetByte();
        if (!heroes.IsUnlock(hero)) return LogicCode.HERO_NOT_FOUND;
        heroes.SelectedHero = hero;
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
        if (!formation.TrueForAll(heroes.IsUnlock)) return LogicCode.HERO_NOT_FOUND;
        if (!Enum.IsDefined(mode) || !heroes.IsTeam(formation)) return LogicCode.INVALID_INPUT_DATA;
        heroes.AddOrReplaceFormation(mode, formation);
        return LogicCode.SUCCESS;
    }

    /// <summary>Whose name begins like this.</summary>
    internal List<long> Named(string name, int most) => name.Length == 0 ? [] : Server.Accounts.Store.FindAll(Names, Key(name), most);

    /// <summary>A name to begin with; the first change is free.</summary>
    private string FindName(Account account)
    {
        var names = Server.Rules(Loaders.NameCollection);
        var name = Enumerable.Range(0, NamesTried).Select(_ => names.GetRandomName(Server.Random)).FirstOrDefault(free => !IsTaken(free, account))
            ?? $"Hero {account.Id}";
        MarkName(account, name);
        return name;
    }

    private void MarkName(Account account, string name)
    {
        Server.Accounts.Mark(Names, Key(name), account);
        Server.Accounts.Mark(Looks, NameLook.Of(name), account);
    }

    /// <summary>Another has it, or one that is easily taken for it.</summary>
    private bool IsTaken(string name, Account account)
    {
        var look = NameLook.Of(name);
        return Server.Accounts.Find(Names, Key(name)) is { } owner && owner != account || Server.Accounts.Find(Looks, look) is { } twin && twin != account
            || LooksOfPeople.Contains(look);
    }

    /// <summary>Names that differ only by capitals are the same.</summary>
    private static string Key(string name) => name.ToUpperInvariant();
}
