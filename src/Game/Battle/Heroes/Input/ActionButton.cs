using System.Numerics;

namespace Eightfold;

/// <summary>
/// Shows icon and cooldown of an action on its battle button. A skill that isn't learned yet shows the level that
/// unlocks it. Buttons of other unavailable actions are hidden.
/// </summary>
public sealed class ActionButton : SceneComponent
{
    private static readonly Color Fallen = Color.Hex("#40404C");

    private PlayerController? _hero;
    private IHasCooldown? _clock;
    private string? _picture;
    private float _left;

    /// <summary>Name of the action, one of <see cref="HeroControls"/>.</summary>
    public string Action { get; set; } = "";

    [FromTemplate] private ButtonCoolDown Button { get; set; } = null!;

    private bool IsSkill => Action is HeroControls.Skill1 or HeroControls.Skill2 or HeroControls.Skill3 or HeroControls.Skill4;

    private int SkillIndex => Action[^1] - '1';

    protected override void OnCreated()
    {
        Button.Face.Get<OnScreenButton>()!.Action = Button.Key.Action = Action;
        BattleSignals.SpawnPlayer.Listen(this, hero => _hero = hero);
    }

    protected override void OnEveryFrame()
    {
        // Shrinks while the action is pressed, by touch or by key.
        Transform.LocalScale += (new Vector3(World.Input[Action].IsHeld ? 0.88f : 1) - Transform.LocalScale) * 0.4f;
        if (_hero.OrNull()?.Object.IsActive != true) Follow(World.Scenes.Find<PlayerController>());
        if (_hero.OrNull() is not { } hero) return;
        Show(Find(hero));
        Wait(_clock?.CalculateRemainTimeCooldown() ?? 0);
    }

    private void Follow(PlayerController? hero)
    {
        _hero = hero;
        if (hero.OrNull() is { } followed) Button.ChangeEffectUltimate(followed);
    }

    private void Wait(float left)
    {
        var isUsedAnew = left > _left;
        _left = left;
        if (isUsedAnew) Button.StartCoolDown(_clock!.TimeCoolDown);
        if (Button.IsCoolDown) Button.UpdateCoolDown(left);
    }

    /// <summary>Finds the icon and the cooldown of the action. The icon is empty if the action isn't available.</summary>
    private string Find(PlayerController hero)
    {
        var (actions, look, isLegend) = (hero.PlayerActionController, Hero.Of(hero.Id), hero.PlayerHero.IsLegendaryCostume());
        _clock = null;
        switch (Action)
        {
            case HeroControls.Attack: return isLegend ? look.IconAttackLegend : look.IconAttack;
            case HeroControls.Jump: return isLegend ? look.IconJumpLegend : look.IconJump;
            case HeroControls.Dash:
                _clock = actions.Dash;
                return isLegend ? look.IconDashLegend : look.IconDash;
            case HeroControls.Switch:
                return FindOther(hero);
            default:
                if (actions.GetSkill(SkillActiveSlot.Skill1 + SkillIndex) is not { } skill) return "";
                _clock = skill;
                return isLegend ? skill.Skill.IconLegendaryName : skill.Skill.IconName;
        }
    }

    /// <summary>Returns the name of the hero who would be switched in. Test scenes without a battle show the current hero.</summary>
    private string FindOther(PlayerController hero)
    {
        if (ManagerModeBase.Instance is not { } battle) return HeroBannerInfo.Of(hero.Id).HeroName;
        if (battle.UserInGame.Controllers.Count == 1) return "";
        _clock = battle.SwitchPlayer;
        var other = battle.UserInGame.OtherController;
        Button.Icon.Color = other.State.IsDead ? Fallen : Color.White;
        return HeroBannerInfo.Of(other.Id).HeroName;
    }

    private void Show(string picture)
    {
        if (picture == _picture) return;
        _picture = picture;
        _left = 0;
        if (picture != "")
            Button.InitButton(isLock: false, World.Assets.Sprite(Action == HeroControls.Switch ? $"heroes/{picture}/icon" : $"icon_skill/{picture}"));
        else if (IsSkill) Button.InitButton(isLock: true, levelRequired: SkillConfig.Instance.Rows[SkillIndex].LevelUnlockActive);
        else Button.Face.ActiveSelf = false;
    }
}
