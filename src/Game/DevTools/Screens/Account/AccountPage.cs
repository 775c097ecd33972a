using System.Numerics;

namespace Eightfold;

/// <summary>
/// Shows the whole account, part by part, and lets developers play with it: after each change it asks the server whether it
/// has come to the same. <c>./play --scene account</c>
/// </summary>
public sealed class AccountPage : SceneComponent
{
    /// <summary>Seconds in which the server has answered a change.</summary>
    private const float ForTheAnswer = 0.4f;

    private readonly List<AccountRow> _rows = [];
    private int _shown;

    [FromTemplate] private SceneObject Parts { get; set; } = null!;

    [FromTemplate] private SceneObject Lines { get; set; } = null!;

    [FromTemplate] private ScrollView Scroll { get; set; } = null!;

    [FromTemplate] private Text Title { get; set; } = null!;

    [FromTemplate] private Text Agreement { get; set; } = null!;

    /// <summary>Called by the button: something of everything, as after some weeks.</summary>
    public void PlayOn()
    {
        Cheat(CheatDataType.PLAYED_FOR_WEEKS, new UnknownOutbound());
        NetworkController.PlayerDataHandler!.GetPlayerData(Enum.GetValues<PlayerDataType>());
    }

    /// <summary>Called by the button.</summary>
    public void ClaimQuests() => Start(Check(() =>
    {
        var server = NetworkController.QuestAchievementHandler!;
        server.ClaimAllQuest();
        if (DataAccountPlayer.PlayerAchievement!.IsHaveAchievementReadyClaim()) server.ClaimAllArenaAchievement();
    }));

    /// <summary>Called by the button.</summary>
    public void ClaimMails()
    {
        var mails = DataAccountPlayer.PlayerMailbox!.PlayerMails.FindAll(mail => mail.HasAttachment && mail.State == MailState.New);
        if (mails.Count > 0) Start(Check(() => NetworkController.MailInteractsHandler!.Claim(mails.ConvertAll(mail => mail.Id))));
    }

    /// <summary>Called by the button: another one becomes the main hero.</summary>
    public void NextHero()
    {
        var heroes = DataAccountPlayer.PlayerHeroes!;
        var ids = heroes.GetAllOwnedHeroesId();
        var next = ids[(ids.IndexOf(heroes.SelectedHero) + 1) % ids.Count];
        Start(Check(() => NetworkController.PlayerDataHandler!.SetMainHero(next, answer =>
        {
            if (answer.IsSuccess) heroes.SetCurrentHero(next);
        })));
    }

    /// <summary>Called by the button: the main hero gains two levels, here and on the server.</summary>
    public void TwoLevels()
    {
        var hero = DataAccountPlayer.PlayerHeroes!.GetCurrentHero()!;
        var levels = DataLevelConfig.Of(hero.HeroId);
        var exp = levels.GetDataLevel(hero.Level).NextExp + levels.GetDataLevel(hero.Level + 1).NextExp;
        Start(Check(() =>
        {
            ResourcesUtil.Instance.AddResource(TypeResources.HeroExp, PlayerHeroes.MainHero, exp);
            Cheat(CheatDataType.ADD_RESOURCE, new UnknownOutbound().PutByte((int)TypeResources.HeroExp).PutInt(PlayerHeroes.MainHero).PutInt(exp).PutInt(0));
        }));
    }

    protected override void OnCreated()
    {
        LanguageManager.Instance.InitLanguage();
        for (var i = 0; i < AccountReport.Parts.Length; i++) AddButton(i);
        AccountSignals.GetDataPlayer.Listen(this, () => NetworkController.RankingHandler!.GetRankingData(Enum.GetValues<RankingType>()));
        RankingSignals.GetGameRanking.Listen(this, () => Show(_shown));
    }

    private static void Cheat(CheatDataType type, UnknownOutbound values) =>
        NetworkController.Instance.Connector!.Send(OpCode.FAKE_DATA, new CheatOutbound(type, values));

    /// <summary>Changes something and compares what came of it on both sides.</summary>
    private IEnumerator<Wait> Check(Action change)
    {
        change();
        yield return Wait.RealSeconds(ForTheAnswer);
        var here = AccountComparison.Take();
        NetworkController.PlayerDataHandler!.GetPlayerData(_ =>
        {
            var differences = here.To(AccountComparison.Take());
            Agreement.Value = differences.Count == 0 ? "Client and server agree" : $"They differ: {string.Join(", ", differences)}";
            Agreement.Color = Color.Hex(differences.Count == 0 ? "#7BE495" : "#FF6B5E");
        }, Enum.GetValues<PlayerDataType>());
    }

    private void AddButton(int part)
    {
        var (name, icon, _) = AccountReport.Parts[part];
        var button = World.Assets.Template("ui/developer/part_button")!.Create(Parts.Transform);
        button.Name = name;
        button.Child("label")!.Get<Text>()!.Value = name;
        button.Child("icon")!.Get<Image>()!.Sprite = World.Assets.Sprite("common/" + icon);
        button.Get<Button>()!.Clicked.Add(_ =>
        {
            Show(part);
            Scroll.ScrollTo(Vector2.Zero);
        });
    }

    private void Show(int part)
    {
        _shown = part;
        Title.Value = AccountReport.Parts[part].Name;
        var count = 0;
        foreach (var line in AccountReport.Parts[part].Tell())
        {
            if (count == _rows.Count) _rows.Add(World.Assets.Template("ui/developer/account_row")!.Create(Lines.Transform).Get<AccountRow>()!);
            _rows[count++].Show(line);
        }
        foreach (var row in _rows.Skip(count)) row.Object.ActiveSelf = false;
    }

    private sealed record CheatOutbound(CheatDataType Type, UnknownOutbound Values) : Outbound
    {
        public void Serialize(ByteBuf buffer)
        {
            buffer.PutLong(1L << (int)Type);
            Values.Serialize(buffer);
        }
    }
}
