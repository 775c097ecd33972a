using System.Numerics;

namespace Eightfold;

/// <summary>
/// Developer page that shows the whole account and runs typical actions. After each action, the client's account is
/// compared with the server's. Start with <c>./play --scene account</c>.
/// </summary>
public sealed class AccountPage : SceneComponent
{
    private readonly List<AccountRow> _rows = [];
    private int _shownPartIndex;

    [FromTemplate] private SceneObject Parts { get; set; } = null!;

    [FromTemplate] private SceneObject Lines { get; set; } = null!;

    [FromTemplate] private ScrollView Scroll { get; set; } = null!;

    [FromTemplate] private Text Title { get; set; } = null!;

    [FromTemplate] private Text ComparisonResult { get; set; } = null!;

    /// <summary>Called by the button.</summary>
    public void OpenBoard() => CheatBoard.Toggle();

    /// <summary>Called by the button: has the server fill the account as if it had been played for some weeks.</summary>
    public void PlayOn() => CheatDataHandler.Execute(CheatDataType.PLAYED_FOR_WEEKS);

    /// <summary>Called by the button.</summary>
    public void ClaimQuests() => Start(RunAndCompare(() =>
    {
        QuestAchievementHandler.ClaimAllQuest();
        if (DataAccountPlayer.PlayerAchievement!.HasClaimableArenaAchievement()) QuestAchievementHandler.ClaimAllArenaAchievement();
    }));

    /// <summary>Called by the button.</summary>
    public void ClaimMails()
    {
        var mails = DataAccountPlayer.PlayerMailbox!.GeneralMails.FindAll(mail => mail.HasAttachment && mail.State == MailState.New);
        if (mails.Count > 0) Start(RunAndCompare(() => MailRequests.Claim(mails.ConvertAll(mail => mail.Id))));
    }

    /// <summary>Called by the button: selects the next hero as the main hero.</summary>
    public void NextHero()
    {
        var heroes = DataAccountPlayer.PlayerHeroes!;
        var ids = heroes.GetOwnedHeroIds();
        var next = ids[(ids.IndexOf(heroes.SelectedHeroId) + 1) % ids.Count];
        Start(RunAndCompare(() => AccountDataHandler.SetMainHero(next)));
    }

    /// <summary>Called by the button: the main hero gains two levels.</summary>
    public void TwoLevels()
    {
        var hero = DataAccountPlayer.PlayerHeroes!.GetSelectedHero()!;
        var levels = HeroLevelConfig.Of(hero.HeroId);
        Start(RunAndCompare(() => AddResource(ResourceType.HeroExp, PlayerHeroes.SelectedHeroAlias,
            levels.GetLevelStats(hero.Level).ExpToNextLevel + levels.GetLevelStats(hero.Level + 1).ExpToNextLevel)));
    }

    /// <summary>Called by the button: simulates an hour of fighting, buying and levelling up, by advancing the server's clock.</summary>
    public void PlayAnHour() => Start(RunAndCompare(
        () => CampaignHandler.StartStage(CampaignConfig.FirstStageId, hasWatchedAd: false, _ => { }),
        () => AdvanceTime(17 * 60 + 20),
        () => ShopHandler.RequestPack(PackFamily.Currency, AssetPaths.ShopCurrencyData.Get()!.Packs.First(pack => pack.PaymentMethod == PaymentMethod.Ad)),
        () => AddResource(ResourceType.Money, (int)MoneyType.PVPTicket, 1),
        () => AdvanceTime(25 * 60),
        () => AddResource(ResourceType.Money, (int)MoneyType.Stamina, 7),
        // The server's clock may also be set back.
        () => AdvanceTime(-5 * 60),
        () => AddResource(ResourceType.Money, (int)MoneyType.VipPoint, 900),
        () => ShopHandler.Buy(PackFamily.Currency,
            AssetPaths.ShopCurrencyData.Get()!.Packs.First(pack => pack.Cost is { MoneyType: MoneyType.Gem, Value: > 0 })),
        () => AddResource(ResourceType.Money, (int)MoneyType.AccountExp,
            PlayerBasicInfo.Config.GetAccountLevelConfig(DataAccountPlayer.Account.Info.Level)!.ExpToNextLevel),
        () => AdvanceTime(22 * 60 + 40)));

    /// <summary>Called by the button: runs all actions on items, such as selling and enhancing.</summary>
    public void RunItemActions() => Start(RunAndCompare(ItemActionScenario.Steps));

    /// <summary>Called by the button: opens the statistics of rerolled bonuses.</summary>
    public void TryDraws() => CheatBoard.Open(CheatPage.Draws);

    protected override void OnCreated()
    {
        LanguageManager.Instance.InitLanguage();
        for (var i = 0; i < AccountReport.Parts.Length; i++) AddButton(i);
        AccountSignals.PartsRequestAnswered.Listen(this, () => RankingHandler.RequestLeaderboards(Enum.GetValues<RankingType>()));
        RankingSignals.RequestAnswered.Listen(this, () => Show(_shownPartIndex));
    }

    /// <summary>Adds a resource on both the client and the server.</summary>
    private static void AddResource(ResourceType type, int id, int amount)
    {
        ResourcesUtil.Instance.AddResource(type, id, amount);
        CheatDataHandler.ExecuteWithoutReload(CheatDataType.ADD_RESOURCE, (int)type, id, amount, 0);
    }

    private static void AdvanceTime(int seconds) => CheatDataHandler.ExecuteWithoutReload(CheatDataType.PASS_TIME, seconds);

    /// <summary>Runs actions and then compares the client's account with the server's.</summary>
    private IEnumerator<Wait> RunAndCompare(params Action[] changes)
    {
        ComparisonResult.Content = "";
        foreach (var change in changes)
        {
            change();
            yield return Wait.For(() => NetworkController.Instance.Requests.IsIdle);
        }
        var clientAccount = DataAccountPlayer.Snapshot;
        AccountDataHandler.RequestParts(_ =>
        {
            var differences = AccountComparison.FindDifferences(clientAccount, DataAccountPlayer.Account, DataAccountPlayer.Rules);
            ComparisonResult.Content = differences.Count == 0 ? "Client and server agree" : $"They differ: {string.Join(", ", differences)}";
            ComparisonResult.Color = differences.Count == 0 ? TextColors.Good : TextColors.Bad;
        }, Enum.GetValues<PlayerDataType>());
    }

    private void AddButton(int partIndex)
    {
        var (name, icon, _) = AccountReport.Parts[partIndex];
        var button = World.Assets.Template("ui/developer/part_button")!.Create(Parts.Transform);
        button.Name = name;
        button.Child("label")!.Get<Text>()!.Content = name;
        button.Child("icon")!.Get<Image>()!.Sprite = World.Assets.Sprite("common/" + icon);
        button.Get<Button>()!.Clicked.Add(_ =>
        {
            Show(partIndex);
            Scroll.ScrollTo(Vector2.Zero);
        });
    }

    private void Show(int partIndex)
    {
        _shownPartIndex = partIndex;
        Show(AccountReport.Parts[partIndex].Name, AccountReport.Parts[partIndex].CreateLines());
    }

    private void Show(string title, IEnumerable<AccountLine> lines)
    {
        Title.Content = title;
        var count = 0;
        foreach (var line in lines)
        {
            if (count == _rows.Count) _rows.Add(World.Assets.Template("ui/developer/account_row")!.Create(Lines.Transform).Get<AccountRow>()!);
            _rows[count++].Show(line);
        }
        foreach (var row in _rows.Skip(count)) row.Object.ActiveSelf = false;
    }
}
