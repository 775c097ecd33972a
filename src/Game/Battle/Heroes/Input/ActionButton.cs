using System.Numerics;

namespace Eightfold;

/// <summary>
/// Shows the icon and the cooldown of an action on its battle button. A skill that isn't learned yet shows the level at
/// which it is unlocked. Buttons of other unavailable actions are hidden.
/// </summary>
public sealed class ActionButton : SceneComponent
{
    private static readonly Color DeadHeroColor = Color.Hex("#40404C");

    private PlayerController? _hero;
    private IHasCooldown? _cooldownSource;
    private string? _iconName;
    private float _remainingSeconds;

    /// <summary>Name of the action, one of <see cref="HeroControls"/>.</summary>
    public string Action { get; set; } = "";

    [FromTemplate] private CooldownButton Button { get; set; } = null!;

    private bool IsSkill => Action is HeroControls.Skill1 or HeroControls.Skill2 or HeroControls.Skill3 or HeroControls.Skill4;

    private int SkillIndex => Action[^1] - '1';

    protected override void OnCreated()
    {
        Button.Face.Get<OnScreenButton>()!.Action = Button.Key.Action = Action;
        BattleSignals.HeroSpawned.Listen(this, hero => _hero = hero);
    }

    protected override void OnFirstFrame()
    {
        // Otherwise the second hero's icons would be missing at first when the heroes are switched.
        foreach (var hero in ManagerModeBase.Instance?.PlayerTeam.Heroes ?? [])
            if (FindIcon(hero) is { Length: > 0 } iconName) LoadIcon(iconName);
    }

    protected override void OnEveryFrame()
    {
        // Shrinks while the action is pressed, by touch or by key.
        Transform.LocalScale += (new Vector3(World.Input[Action].IsHeld ? 0.88f : 1) - Transform.LocalScale) * 0.4f;
        if (_hero.OrNull()?.Object.IsActive != true) SetHero(World.Scenes.Find<PlayerController>());
        if (_hero.OrNull() is not { } hero) return;
        ShowIcon(FindIcon(hero));
        UpdateCooldown(_cooldownSource?.GetRemainingCooldown() ?? 0);
    }

    private void SetHero(PlayerController? hero)
    {
        _hero = hero;
        if (hero.OrNull() is { } newHero) Button.SetGlowColor(newHero);
    }

    private void UpdateCooldown(float remainingSeconds)
    {
        var hasRestarted = remainingSeconds > _remainingSeconds;
        _remainingSeconds = remainingSeconds;
        if (hasRestarted) Button.StartCooldown(_cooldownSource!.CooldownSeconds);
        if (Button.IsCoolingDown) Button.SetRemainingSeconds(remainingSeconds);
    }

    /// <summary>
    /// Returns the name of the action's icon, and sets the source of the cooldown. The name is empty if the action
    /// isn't available.
    /// </summary>
    private string FindIcon(PlayerController hero)
    {
        var (actions, heroData, hasLegendaryCostume) = (hero.PlayerActionController, HeroActionIcons.Of(hero.Id), hero.PlayerHero.WearsLegendaryCostume());
        _cooldownSource = null;
        switch (Action)
        {
            case HeroControls.Attack: return hasLegendaryCostume ? heroData.LegendaryAttackIcon : heroData.AttackIcon;
            case HeroControls.Jump: return hasLegendaryCostume ? heroData.LegendaryJumpIcon : heroData.JumpIcon;
            case HeroControls.Dash:
                _cooldownSource = actions.Dash;
                return hasLegendaryCostume ? heroData.LegendaryDashIcon : heroData.DashIcon;
            case HeroControls.Switch:
                return FindOtherHero(hero);
            default:
                if (actions.GetSkill(SkillSlot.Skill1 + SkillIndex) is not { } skill) return "";
                _cooldownSource = skill;
                return hasLegendaryCostume ? skill.Skill.LegendaryIconName : skill.Skill.IconName;
        }
    }

    /// <summary>
    /// Returns the name of the hero who can be switched in, and sets the source of the cooldown. The name is empty if
    /// there is only one hero. Test scenes without a battle show the current hero.
    /// </summary>
    private string FindOtherHero(PlayerController hero)
    {
        if (ManagerModeBase.Instance is not { } battle) return HeroProfile.Of(hero.Id).NameKey;
        if (battle.PlayerTeam.Heroes.Count == 1) return "";
        _cooldownSource = battle.HeroSwitch;
        var other = battle.PlayerTeam.OtherHero;
        Button.Icon.Color = other.State.IsDead ? DeadHeroColor : Color.White;
        return HeroProfile.Of(other.Id).NameKey;
    }

    private void ShowIcon(string iconName)
    {
        if (iconName == _iconName) return;
        _iconName = iconName;
        _remainingSeconds = 0;
        if (iconName != "") Button.Init(isLocked: false, LoadIcon(iconName));
        else if (IsSkill) Button.Init(isLocked: true, requiredLevel: SkillConfig.Instance.Rows[SkillIndex].ActiveUnlockLevel);
        else Button.Face.ActiveSelf = false;
    }

    private Sprite? LoadIcon(string iconName) => World.Assets.Sprite(Action == HeroControls.Switch ? $"heroes/{iconName}/icon" : $"icon_skill/{iconName}");
}
