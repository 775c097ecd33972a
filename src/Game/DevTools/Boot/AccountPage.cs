/*
 * Fills a developer page with the account's data as readable text, with buttons that change the
 * account on the server. The button methods send their requests and then ask for the whole account
 * again, without waiting for a reply in between. The answer arrives at the listeners set in
 * OnCreated, which turn each record into text, keep it in _parts under its name and then request
 * the rankings, which take the same way. The title doubles as the record of which part is on
 * display.
 */
using System.Reflection;
using Newtonsoft.Json;
using Newtonsoft.Json.Converters;
using Newtonsoft.Json.Serialization;

namespace Eightfold;

/// <summary>Shows every part of the account as it arrived, and the boards of the best. <c>./play --scene account</c></summary>
public sealed class AccountPage : SceneComponent
{
    /// <summary>
    /// Outline works line by line and depends on the indented format, which puts each member on a
    /// line of its own.
    /// </summary>
    private static readonly JsonSerializerSettings Readable = new()
    {
        ContractResolver = new MemberNames(),
        Converters = [new StringEnumConverter()],
        Formatting = Formatting.Indented,
    };

    private const int Heroes = 8;
    private const int Stages = 6;

    private readonly SortedDictionary<string, string> _parts = [];

    [FromTemplate] private SceneObject Parts { get; set; } = null!;

    [FromTemplate] private Text Title { get; set; } = null!;

    [FromTemplate] private Text Content { get; set; } = null!;

    /// <summary>Called by the button: heroes, victories and money of somebody who has played for a while.</summary>
    public void PlayOn()
    {
        for (var hero = 0; hero < Heroes; hero++)
            Cheat(CheatDataType.ADD_HERO, new UnknownOutbound().PutByte(hero).PutShort(10 + 3 * hero));
        for (var stage = 1; stage <= Stages; stage++)
            Cheat(CheatDataType.CAMPAIGN_SET_STAGE, new UnknownOutbound().PutInt(CampaignHelper.CollapseStageId(1, stage, DifficultLevel.Normal)).PutByte(7));
        Give(TypeResources.Money, (int)MoneyType.Gold, 25_000);
        Give(TypeResources.Money, (int)MoneyType.VipPoint, 300);
        foreach (var quest in Loaders.QuestData.Get()!.QuestData) Cheat(CheatDataType.SET_READY_QUEST, new UnknownOutbound().PutByte(quest.Id));
        AskAnew();
    }

    /// <summary>Called by the button.</summary>
    public void ClaimQuests()
    {
        NetworkController.QuestAchievementHandler!.ClaimAllQuest();
        AskAnew();
    }

    /// <summary>Called by the button.</summary>
    public void ClaimMails()
    {
        var mails = DataAccountPlayer.PlayerMailbox!.PlayerMails.FindAll(mail => mail.HasAttachment && mail.State == MailState.New);
        NetworkController.MailInteractsHandler!.Claim(mails.ConvertAll(mail => mail.Id));
        AskAnew();
    }

    /// <summary>Called by the button: another one becomes the main hero.</summary>
    public void NextHero()
    {
        var heroes = DataAccountPlayer.PlayerHeroes!.GetAllOwnedHeroesId();
        // The remainder wraps from the last hero to the first: with three heroes, index 2 gives (2
        // + 1) % 3 = 0. A selected hero missing from the list has index -1 and also leads to the
        // first. The list must not be empty.
        var next = heroes[(heroes.IndexOf(DataAccountPlayer.PlayerHeroes.SelectedHero) + 1) % heroes.Count];
        NetworkController.PlayerDataHandler!.SetMainHero(next, callback: null);
        AskAnew();
    }

    /// <summary>Called by the button: the main hero gains two levels.</summary>
    public void TwoLevels()
    {
        var hero = DataAccountPlayer.PlayerHeroes!.GetCurrentHero()!;
        var levels = DataLevelConfig.Of(hero.HeroId);
        // Adds the NextExp of the current level and of the one after it, so at level 4 those of 4
        // and 5.
        Give(TypeResources.HeroExp, PlayerHeroes.MainHero, levels.GetDataLevel(hero.Level).NextExp + levels.GetDataLevel(hero.Level + 1).NextExp);
        AskAnew();
    }

    protected override void OnCreated()
    {
        this.RegisterListener(EventID.GetDataPlayer, (_, answer) =>
        {
            foreach (var (type, record) in ((PlayerDataInbound)answer!).Data) Add(type.ToString(), record);
            NetworkController.RankingHandler!.GetRankingData(Enum.GetValues<RankingType>());
        });
        this.RegisterListener(EventID.GetGameRanking, (_, answer) =>
        {
            foreach (var (type, board) in ((GameRankingInbound)answer!).Data) Add(type.ToString(), board);
        });
    }

    private static void Give(TypeResources type, int id, int value) =>
        Cheat(CheatDataType.ADD_RESOURCE, new UnknownOutbound().PutByte((int)type).PutInt(id).PutInt(value).PutInt(0));

    private static void Cheat(CheatDataType type, UnknownOutbound values) =>
        NetworkController.Instance.Connector!.Send(OpCode.FAKE_DATA, new CheatOutbound(type, values));

    private static void AskAnew() => NetworkController.PlayerDataHandler!.GetPlayerData(Enum.GetValues<PlayerDataType>());

    private void Add(string name, object record)
    {
        // TryAdd succeeds only for a new name, so repeated answers renew the text without adding a
        // second button.
        if (_parts.TryAdd(name, "")) AddButton(name);
        // For example, the line "Level": 5, becomes Level: 5 with its indentation doubled, and a
        // line with only a bracket is dropped.
        _parts[name] = Outline(JsonConvert.SerializeObject(record, Readable));
        // The first part to arrive is shown at once; after that, only the part on display is
        // redrawn.
        if (_parts.Count == 1 || Title.Value == name) Show(name);
    }

    /// <summary>The same without what only machines need.</summary>
    private static string Outline(string json) => string.Join('\n', json.Split('\n')
        .Where(line => line.AsSpan().Trim() is not ("{" or "}" or "[" or "]" or "],"))
        // What ends with a comma here stands between two of a list.
        .Select(line => line.Trim() == "}," ? "" : line.TrimEnd(' ', ',', '{', '[').Replace("\"", "").Replace("  ", "    ")));

    private void AddButton(string name)
    {
        var button = World.Assets.Template("ui/developer/part_button")!.Create(Parts.Transform);
        button.Child("label")!.Get<Text>()!.Value = name;
        // The text is looked up at the click, so the button shows the latest answer.
        button.Get<Button>()!.Clicked.Add(_ => Show(name));
    }

    private void Show(string name)
    {
        Title.Value = name;
        Content.Value = _parts[name];
    }

    private sealed record CheatOutbound(CheatDataType Type, UnknownOutbound Values) : Outbound
    {
        public void Serialize(ByteBuf buffer)
        {
            // The type travels as a single set bit, so type 3 gives 8. The long operand leaves
            // room for types up to 63, while an int would wrap at 32.
            buffer.PutLong(1L << (int)Type);
            Values.Serialize(buffer);
        }
    }

    /// <summary>Members by their names in the code, not by the numbers under which they travel.</summary>
    private sealed class MemberNames : DefaultContractResolver
    {
        protected override JsonProperty CreateProperty(MemberInfo member, MemberSerialization serialization)
        {
            var property = base.CreateProperty(member, serialization);
            // Set after the base call, so it replaces a name given by an attribute and keeps the
            // other settings.
            property.PropertyName = member.Name;
            return property;
        }
    }
}
