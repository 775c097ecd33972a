using System.Text;

namespace Eightfold;

/// <summary>What a guild shows of itself: chosen by its founder, and changed by its master.</summary>
public sealed class ModuleUICreateGuildPopup : AnimatorUGUIPanel
{
    /// <summary>In bytes.</summary>
    private const int LargestLetter = 4;

    private readonly List<Toggle> _emblems = [];
    private List<int> _ids = [];

    /// <summary>The guild is there already: its name and who may join stay.</summary>
    private GuildDetail? _guild;

    [FromTemplate] private Text Title { get; set; } = null!;
    [FromTemplate] private Transform Emblems { get; set; } = null!;
    [FromTemplate] private Template EmblemTemplate { get; set; } = null!;
    [FromTemplate] private InputField NameInput { get; set; } = null!;
    [FromTemplate] private Text NameHint { get; set; } = null!;
    [FromTemplate] private InputField DesInput { get; set; } = null!;
    [FromTemplate] private Text DesHint { get; set; } = null!;
    [FromTemplate] private SceneObject Kinds { get; set; } = null!;
    [FromTemplate] private Toggle Public { get; set; } = null!;
    [FromTemplate] private Button CreateButton { get; set; } = null!;
    [FromTemplate] private ModuleItemMoney CreateCost { get; set; } = null!;
    [FromTemplate] private Button ConfirmButton { get; set; } = null!;

    private static GuildConfigData Config => Loaders.GuildConfigData.Get()!;

    private int Emblem => _ids[Math.Max(0, _emblems.FindIndex(emblem => emblem.On))];

    public void InitData(GuildDetail? guild)
    {
        _guild = guild;
        Title.Key = guild is null ? "guild_create" : "guild_title";
        _emblems[Math.Max(0, _ids.IndexOf(guild?.Avatar ?? 1))].On = true;
        (NameInput.Value, DesInput.Value) = (guild?.GuildName ?? "", guild is null ? "" : GuildDetail.Describe(guild.GuildDescription));
        NameInput.Interactable = guild is null;
        Public.On = true;
        (Kinds.ActiveSelf, CreateButton.Object.ActiveSelf, ConfirmButton.Object.ActiveSelf) = (guild is null, guild is null, guild is not null);
        NameHint.Content = UtilityGame.Format("guild_name".Localize(), Config.GuildNameMinChar, Config.GuildNameMaxChar);
        DesHint.Content = UtilityGame.Format("guild_text".Localize(), Config.GuildDesMaxChar);
        CreateCost.SetMoney(Config.CreateGuildCost);
        Check();
    }

    protected override void OnCreated()
    {
        _ids = [.. Loaders.GuildAvatarData.Get()!.All.Select(emblem => emblem.Id)];
        foreach (var id in _ids)
        {
            var emblem = EmblemTemplate.Create(Emblems).Get<Toggle>()!;
            emblem.Object.Child("icon")!.Get<Image>()!.Sprite = IconHelper.GetGuildIconSprite(id);
            _emblems.Add(emblem);
        }
        (NameInput.MaxLength, DesInput.MaxLength) = (Config.GuildNameMaxChar, Config.GuildDesMaxChar);
        // Letters of Asia take more of the room on the way to the server.
        DesInput.CharacterFilter = static (text, _, letter) =>
            char.IsLowSurrogate(letter) || Encoding.UTF8.GetByteCount(text) <= ByteBuf.MaxShortStringBytes - LargestLetter;
        NameInput.Changed.Add(_ => Check());
        CreateButton.Clicked.Add(_ =>
        {
            if (!ResourcesUtil.Instance.IsEnough(Config.CreateGuildCost)) ShopHandler.Refuse(LogicCode.NOT_ENOUGH_RESOURCES);
            else GuildHandler.Create(NameInput.Value.Trim(), Emblem, Public.On, DesInput.Value.Trim(), Close);
        });
        ConfirmButton.Clicked.Add(_ =>
        {
            // First: what is refused at once, because the text is too long, lies over this.
            Close();
            var text = DesInput.Value.Trim();
            // What a guild of the game says stays in everybody's language until somebody writes something else.
            GuildHandler.ChangeInfo(Emblem, text == GuildDetail.Describe(_guild!.GuildDescription) ? _guild.GuildDescription : text);
        });
    }

    private void Check() => CreateButton.Interactable = NameInput.Value.Trim().Length >= Config.GuildNameMinChar;
}
