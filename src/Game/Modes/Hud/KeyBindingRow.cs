namespace Eightfold;

/// <summary>Row of the key settings: an action with its keyboard, mouse and gamepad bindings. A click on a binding changes it.</summary>
public sealed class KeyBindingRow : SceneComponent
{
    /// <summary>Actions of this row: two for movement in opposite directions, otherwise one.</summary>
    public BindableAction[] Actions { get; set; } = [];

    /// <summary>
    /// Text key of the label, and name of the icon if the action has none of its own. Rows for skills show the hero's
    /// own skill names instead.
    /// </summary>
    public string Title { get; set; } = "";

    /// <summary>Labels of the keyboard bindings, one for each action.</summary>
    [FromTemplate] private Text[] KeyTexts { get; set; } = [];

    [FromTemplate] private Image Icon { get; set; } = null!;

    [FromTemplate] private Text Label { get; set; } = null!;

    [FromTemplate] private Image MouseIcon { get; set; } = null!;

    /// <summary>Button with the gamepad binding.</summary>
    [FromTemplate] private SceneObject GamepadButton { get; set; } = null!;

    /// <summary>Hero whose skills are shown: the active one in a battle, otherwise the one on the home screen.</summary>
    private static PlayerHero ShownHero =>
        ManagerModeBase.Instance?.PlayerTeam.CurrentHero.PlayerHero ?? DataAccountPlayer.PlayerHeroes?.GetSelectedHero() ?? new PlayerHero();

    /// <summary>Opens the popup to change the key of an action. Called by the key buttons.</summary>
    public void Choose(int index) => ChooseKeyPopup.Open(Actions[index], Label.Content, KeyTexts[index].Content);

    protected override void OnCreated() => BattleSignals.KeyBindingsChanged.Listen(this, ShowKeys);

    protected override void OnActivated()
    {
        var (name, icon) = GetLabelAndIcon(ShownHero);
        Label.Content = name;
        Icon.Sprite = World.Assets.Sprite(icon);
        ShowKeys();
    }

    private void ShowKeys()
    {
        for (var i = 0; i < KeyTexts.Length; i++)
        {
            KeyTexts[i].Object.GetInParents<Button>()!.Object.ActiveSelf = i < Actions.Length;
            if (i < Actions.Length) KeyTexts[i].Content = GetKeyName(Actions[i], KeyDevice.Keyboard);
        }
        var mouse = HeroKeyBindings.GetShownKey(Actions[0], KeyDevice.Mouse);
        MouseIcon.Object.ActiveSelf = mouse != Key.None;
        if (mouse != Key.None) MouseIcon.Sprite = World.Assets.Sprite($"tutorial/{mouse}");
        GamepadButton.GetInChildren<Text>(includeInactive: true)!.Content = string.Join(' ', Actions.Select(action => GetKeyName(action, KeyDevice.Gamepad)));
    }

    private static string GetKeyName(BindableAction action, KeyDevice device) =>
        HeroKeyBindings.GetShownKey(action, device) is > Key.None and var key ? KeyLabels.GetLabel(key) : "–";

    private (string Name, string Icon) GetLabelAndIcon(PlayerHero hero)
    {
        var (actionIcons, isLegend, name) = (HeroActionIcons.Of(hero.HeroId), hero.WearsLegendaryCostume(), Title.Localize());
        switch (Actions[0])
        {
            case BindableAction.Attack: return (name, $"icon_skill/{(isLegend ? actionIcons.LegendaryAttackIcon : actionIcons.AttackIcon)}");
            case BindableAction.Jump: return (name, $"icon_skill/{(isLegend ? actionIcons.LegendaryJumpIcon : actionIcons.JumpIcon)}");
            case BindableAction.Dash: return (name, $"icon_skill/{(isLegend ? actionIcons.LegendaryDashIcon : actionIcons.DashIcon)}");
            case >= BindableAction.Skill1 and <= BindableAction.Skill4 and var action
                when CharacterSkills.Of(hero.HeroId)?.GetActiveSkill(SkillSlot.Skill1 + (action - BindableAction.Skill1)) is { } skill:
                return (skill.Name, $"icon_skill/{(isLegend ? skill.LegendaryIconName : skill.IconName)}");
            case BindableAction.Switch when ManagerModeBase.Instance?.PlayerTeam is { Heroes.Count: > 1 } team:
                return (name, $"heroes/{HeroProfile.Of(team.OtherHero.Id).NameKey}/icon");
            default: return (name, $"hud/{Title}");
        }
    }
}
