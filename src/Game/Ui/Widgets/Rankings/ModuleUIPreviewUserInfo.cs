namespace Eightfold;

/// <summary>Shows the heroes of another player with their equipment, one at a time.</summary>
public sealed class ModuleUIPreviewUserInfo : AnimatedPanel
{
    private List<PlayerHero> _heroes = [];

    [FromTemplate] private Text UserName { get; set; } = null!;

    /// <summary>Shown if the player is a bot.</summary>
    [FromTemplate] private SceneObject BotLabel { get; set; } = null!;
    [FromTemplate] private HeroEquipmentView ModuleHero { get; set; } = null!;

    /// <summary>One tab per hero.</summary>
    [FromTemplate] private Toggle[] Tabs { get; set; } = [];

    /// <summary>Opens the popup. Does nothing if the player has no heroes.</summary>
    /// <param name="name">Player name, already escaped for rich text.</param>
    /// <param name="playerId">Player id, by which bots are recognised.</param>
    public static void Open(List<PlayerHero>? heroes, string name, long playerId = 0)
    {
        if (heroes is { Count: > 0 }) MainMenuCanvas.Open<ModuleUIPreviewUserInfo>(PanelType.OtherPlayerHeroes)?.InitData(heroes, name, playerId);
    }

    public void InitData(List<PlayerHero> heroes, string name, long playerId)
    {
        BotLabel.ActiveSelf = PlayerFriend.IsBot(playerId);
        (_heroes, UserName.Content) = (heroes, name);
        for (var i = 0; i < Tabs.Length; i++)
        {
            Tabs[i].Object.ActiveSelf = heroes.Count > 1 && i < heroes.Count;
            if (i < heroes.Count) Tabs[i].Object.Child("icon")!.Get<Image>()!.Sprite = HeroProfile.Of(heroes[i].HeroId).SquareIcon;
        }
        Tabs[0].On = true;
        ModuleHero.Show(heroes[0], isPreview: true);
    }

    protected override void OnCreated()
    {
        ModuleHero.SlotPressed = (_, item) =>
        {
            if (item is not null) RewardDetails.ShowDetail(item, wearer: ModuleHero.Hero);
        };
        for (var i = 0; i < Tabs.Length; i++)
        {
            var index = i;
            Tabs[i].Changed.Add(isOn =>
            {
                if (isOn && index < _heroes.Count) ModuleHero.Show(_heroes[index], isPreview: true);
            });
        }
    }
}
