namespace Eightfold;

/// <summary>Row of the key settings: an action with its keyboard, mouse and gamepad bindings. A click on a binding changes it.</summary>
public sealed class HeroKeyRow : SceneComponent
{
    /// <summary>Actions of this row: two for movement in opposite directions, otherwise one.</summary>
    public HeroKey[] Uses { get; set; } = [];

    /// <summary>Text key of the label. Rows for skills show the hero's own skill names instead.</summary>
    public string Title { get; set; } = "";

    /// <summary>Labels of the keyboard bindings, one for each action.</summary>
    [FromTemplate] private Text[] Caps { get; set; } = [];

    [FromTemplate] private Image Icon { get; set; } = null!;

    [FromTemplate] private Text Label { get; set; } = null!;

    [FromTemplate] private Image Mouse { get; set; } = null!;

    /// <summary>Button with the gamepad binding.</summary>
    [FromTemplate] private SceneObject Pad { get; set; } = null!;

    /// <summary>Hero whose skills are shown: the active one in a battle, otherwise the one on the home screen.</summary>
    private static PlayerHero ShownHero =>
        ManagerModeBase.Instance?.UserInGame.CurrentController.PlayerHero ?? DataAccountPlayer.PlayerHeroes?.GetCurrentHero() ?? new PlayerHero();

    /// <summary>Called by the key buttons.</summary>
    public void Choose(int index) => ModuleUIChooseKey.Open(Uses[index], Label.Content, Caps[index].Content);

    protected override void OnCreated() => BattleSignals.ChangeKeys.Listen(this, ShowKeys);

    protected override void OnActivated()
    {
        var (name, icon) = Find(ShownHero);
        Label.Content = name;
        Icon.Sprite = World.Assets.Sprite(icon);
        ShowKeys();
    }

    private void ShowKeys()
    {
        for (var i = 0; i < Caps.Length; i++)
        {
            Caps[i].Object.GetInParents<Button>()!.Object.ActiveSelf = i < Uses.Length;
            if (i < Uses.Length) Caps[i].Content = NameOf(Uses[i], KeyOwner.Keyboard);
        }
        var mouse = HeroKeys.Find(Uses[0], KeyOwner.Mouse);
        Mouse.Object.ActiveSelf = mouse != Key.None;
        if (mouse != Key.None) Mouse.Sprite = World.Assets.Sprite($"tutorial/{mouse}");
        Pad.GetInChildren<Text>(includeInactive: true)!.Content = string.Join(' ', Uses.Select(use => NameOf(use, KeyOwner.Gamepad)));
    }

    private static string NameOf(HeroKey use, KeyOwner owner) => HeroKeys.Find(use, owner) is > Key.None and var key ? KeyNames.Of(key) : "–";

    private (string Name, string Icon) Find(PlayerHero hero)
    {
        var (look, isLegend, name) = (Hero.Of(hero.HeroId), hero.IsLegendaryCostume(), Title.Localize());
        switch (Uses[0])
        {
            case HeroKey.Attack: return (name, $"icon_skill/{(isLegend ? look.IconAttackLegend : look.IconAttack)}");
            case HeroKey.Jump: return (name, $"icon_skill/{(isLegend ? look.IconJumpLegend : look.IconJump)}");
            case HeroKey.Dash: return (name, $"icon_skill/{(isLegend ? look.IconDashLegend : look.IconDash)}");
            case >= HeroKey.Skill1 and <= HeroKey.Skill4 and var key
                when CharacterSkills.Of(hero.HeroId)?.On(SkillActiveSlot.Skill1 + (key - HeroKey.Skill1)) is { } skill:
                return (skill.Name, $"icon_skill/{(isLegend ? skill.IconLegendaryName : skill.IconName)}");
            case HeroKey.Switch when ManagerModeBase.Instance?.UserInGame is { Controllers.Count: > 1 } team:
                return (name, $"heroes/{HeroBannerInfo.Of(team.OtherController.Id).HeroName}/icon");
            default: return (name, $"hud/{Title}");
        }
    }
}
