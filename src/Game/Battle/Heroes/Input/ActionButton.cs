using System.Numerics;

namespace Eightfold;

/// <summary>
/// What the player's hero does with a button: its picture, and how long it has to be waited for. A skill that he has yet
/// to learn says at which level; anything else that he can't do is gone.
/// </summary>
public sealed class ActionButton : SceneComponent
{
    /// <summary>The picture jumps a little when the time has come.</summary>
    private const float Jump = 1.25f;

    private static readonly Color Fallen = Color.Hex("#40404C");

    private PlayerController? _hero;
    private IHasCooldown? _clock;
    private string? _picture;
    private bool _isCooling;

    /// <summary>As <see cref="HeroControls"/> name it.</summary>
    public string Action { get; set; } = "";

    [FromTemplate] private SceneObject Face { get; set; } = null!;
    [FromTemplate] private Image Icon { get; set; } = null!;
    [FromTemplate] private Image Shade { get; set; } = null!;
    [FromTemplate] private Image Ring { get; set; } = null!;
    [FromTemplate] private Text Seconds { get; set; } = null!;
    [FromTemplate] private SceneObject Lock { get; set; } = null!;
    [FromTemplate] private Text Level { get; set; } = null!;

    /// <summary>Shines in the hero's colour while a great skill waits to be used.</summary>
    [FromTemplate] private Image? Ready { get; set; }

    private bool IsSkill => Action is HeroControls.Skill1 or HeroControls.Skill2 or HeroControls.Skill3 or HeroControls.Skill4;

    private int SkillIndex => Action[^1] - '1';

    protected override void OnCreated()
    {
        Face.Get<OnScreenButton>()!.Action = Action;
        this.RegisterListener(EventID.SpawnPlayer, (_, hero) => _hero = (PlayerController)hero!);
    }

    protected override void OnEveryFrame()
    {
        // It gives way while it is pressed, by finger or by key.
        Grow(Transform, World.Input[Action].IsHeld ? 0.88f : 1, 0.4f);
        Grow(Icon.Transform, 1, 0.15f);
        if (_hero == null || !_hero!.Object.IsActive) _hero = World.Scenes.Find<PlayerController>();
        if (_hero == null) return;
        Show(Find(_hero!));
        var left = _clock?.CalculateRemainTimeCooldown() ?? 0;
        Ring.Fill = left > 0 ? 1 - left / _clock!.TimeCoolDown : 0;
        Write(left);
    }

    private static void Grow(Transform what, float size, float share) => what.LocalScale += (new Vector3(size) - what.LocalScale) * share;

    /// <summary>What he does with it now; its picture is empty when there is nothing.</summary>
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

    /// <summary>Who would come in for him. Where developers try heroes out, that is anybody.</summary>
    private string FindOther(PlayerController hero)
    {
        if (ManagerModeBase.Instance is not { } battle) return HeroBannerInfo.Of(hero.Id).HeroName;
        if (battle.UserInGame.Controllers.Count == 1) return "";
        _clock = battle.SwitchPlayer;
        var other = battle.UserInGame.OtherController;
        Icon.Color = other.State.IsDead ? Fallen : Color.White;
        return HeroBannerInfo.Of(other.Id).HeroName;
    }

    private void Show(string picture)
    {
        if (picture == _picture) return;
        _picture = picture;
        Face.ActiveSelf = picture != "";
        Lock.ActiveSelf = picture == "" && IsSkill;
        if (Lock.ActiveSelf) Level.Write($"{"level_short".Localize()}.{SkillConfig.Instance.Rows[SkillIndex].LevelUnlockActive}");
        if (picture != "") Icon.Sprite = World.Assets.Sprite(Action == HeroControls.Switch ? $"heroes/{picture}/icon" : $"icon_skill/{picture}");
    }

    private void Write(float left)
    {
        var isCooling = left > 0;
        if (isCooling) Seconds.Write($"{left:n1}");
        if (Ready.OrNull() is { } ready)
        {
            ready.Object.ActiveSelf = !isCooling;
            ready.Color = _hero!.SkeletonAnimation.Glow ?? ColorMapAsset.Of(_hero.Id);
        }
        if (isCooling == _isCooling) return;
        _isCooling = Shade.Object.ActiveSelf = Seconds.Object.ActiveSelf = isCooling;
        if (isCooling) return;
        Icon.Transform.LocalScale = new Vector3(Jump);
        if (Action == HeroControls.Skill4) SoundManager.Instance.PlayAudioSE(TypeSoundSE.UltimateReady);
    }
}
