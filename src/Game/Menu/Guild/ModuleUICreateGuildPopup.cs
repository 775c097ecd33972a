using System.Text;

namespace Eightfold;

/// <summary>Popup for creating a guild, and for changing the emblem and description of an existing one.</summary>
public sealed class ModuleUICreateGuildPopup : AnimatedPanel
{
    /// <summary>Largest size of a character in UTF-8.</summary>
    private const int MaxUtf8CharacterBytes = 4;

    private readonly List<Toggle> _emblemToggles = [];
    private List<int> _emblemIds = [];

    /// <summary>Guild to edit. Its name and entry rules can't be changed. Null for a new guild.</summary>
    private GuildDetail? _guild;

    [FromTemplate] private Text Title { get; set; } = null!;
    [FromTemplate] private Transform Emblems { get; set; } = null!;
    [FromTemplate] private Template EmblemTemplate { get; set; } = null!;
    [FromTemplate] private InputField NameInput { get; set; } = null!;
    [FromTemplate] private Text NameHint { get; set; } = null!;
    [FromTemplate] private InputField DescriptionInput { get; set; } = null!;
    [FromTemplate] private Text DescriptionHint { get; set; } = null!;

    /// <summary>Choice between a public and a private guild.</summary>
    [FromTemplate] private SceneObject AccessToggles { get; set; } = null!;

    [FromTemplate] private Toggle PublicToggle { get; set; } = null!;
    [FromTemplate] private Button CreateButton { get; set; } = null!;
    [FromTemplate] private ModuleItemMoney CreateCost { get; set; } = null!;
    [FromTemplate] private Button ConfirmButton { get; set; } = null!;

    private static GuildConfigData Config => AssetPaths.GuildConfigData.Get()!;

    private int SelectedEmblemId => _emblemIds[Math.Max(0, _emblemToggles.FindIndex(emblem => emblem.On))];

    public void InitData(GuildDetail? guild)
    {
        _guild = guild;
        Title.Key = guild is null ? "guild_create" : "guild_title";
        _emblemToggles[Math.Max(0, _emblemIds.IndexOf(guild?.EmblemId ?? 1))].On = true;
        (NameInput.Value, DescriptionInput.Value) = (guild?.GuildName ?? "", guild is null ? "" : GuildDetail.LocalizeDescription(guild.GuildDescription));
        NameInput.Interactable = guild is null;
        PublicToggle.On = true;
        (AccessToggles.ActiveSelf, CreateButton.Object.ActiveSelf, ConfirmButton.Object.ActiveSelf) = (guild is null, guild is null, guild is not null);
        NameHint.Content = UtilityGame.Format("guild_name".Localize(), Config.MinNameLength, Config.MaxNameLength);
        DescriptionHint.Content = UtilityGame.Format("guild_text".Localize(), Config.MaxDescriptionLength);
        CreateCost.SetMoney(Config.CreationCost);
        UpdateCreateButton();
    }

    protected override void OnCreated()
    {
        _emblemIds = [.. AssetPaths.GuildAvatarData.Get()!.All.Select(emblem => emblem.Id)];
        foreach (var id in _emblemIds)
        {
            var emblem = EmblemTemplate.Create(Emblems).Get<Toggle>()!;
            emblem.Object.Child("icon")!.Get<Image>()!.Sprite = IconHelper.GetGuildIcon(id);
            _emblemToggles.Add(emblem);
        }
        (NameInput.MaxLength, DescriptionInput.MaxLength) = (Config.MaxNameLength, Config.MaxDescriptionLength);
        // The server limits the length in bytes, and some characters take several.
        DescriptionInput.CharacterFilter = static (text, _, character) =>
            char.IsLowSurrogate(character) || Encoding.UTF8.GetByteCount(text) <= ByteBuf.MaxShortStringBytes - MaxUtf8CharacterBytes;
        NameInput.Changed.Add(_ => UpdateCreateButton());
        CreateButton.Clicked.Add(_ =>
        {
            if (!ResourcesUtil.Instance.CanAfford(Config.CreationCost)) ShopHandler.ShowRefusal(LogicCode.NOT_ENOUGH_RESOURCES);
            else GuildHandler.Create(NameInput.Value.Trim(), SelectedEmblemId, PublicToggle.On, DescriptionInput.Value.Trim(), Close);
        });
        ConfirmButton.Clicked.Add(_ =>
        {
            // Closes before the request, which can open an error message at once.
            Close();
            var text = DescriptionInput.Value.Trim();
            // Guilds of bots have a text key as their description. It is kept unless the text was changed, so that
            // each player sees the description in the language of the game.
            GuildHandler.ChangeInfo(SelectedEmblemId, text == GuildDetail.LocalizeDescription(_guild!.GuildDescription) ? _guild.GuildDescription : text);
        });
    }

    private void UpdateCreateButton() => CreateButton.Interactable = NameInput.Value.Trim().Length >= Config.MinNameLength;
}
