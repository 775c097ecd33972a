using System.Numerics;

namespace Eightfold;

/// <summary>A skill of the player's hero on its button: its picture, and how long it has to be waited for. Gone for a hero without it.</summary>
public sealed class SkillButton : SceneComponent
{
    /// <summary>The button jumps a little when the skill is ready again.</summary>
    private const float Jump = 1.25f;

    private PlayerController? _hero;
    private BaseSkillActive? _skill;
    private int _seconds = -1;

    public SkillActiveSlot Slot { get; set; }

    [FromTemplate] private SceneObject Face { get; set; } = null!;
    [FromTemplate] private Image Icon { get; set; } = null!;
    [FromTemplate] private Image Shade { get; set; } = null!;
    [FromTemplate] private Image Ring { get; set; } = null!;
    [FromTemplate] private Text Seconds { get; set; } = null!;

    protected override void OnEveryFrame()
    {
        if (_hero == null || !_hero!.Object.IsActive) _hero = World.Scenes.Find<PlayerController>();
        Show(_hero.OrNull()?.PlayerActionController.GetSkill(Slot));
        if (_skill == null) return;
        var left = _skill!.CalculateRemainTimeCooldown();
        Ring.Fill = left > 0 ? 1 - left / _skill.TimeCoolDown : 0;
        Write((int)MathF.Ceiling(left));
        Icon.Transform.LocalScale += (Vector3.One - Icon.Transform.LocalScale) * 0.15f;
    }

    private void Show(BaseSkillActive? skill)
    {
        if (ReferenceEquals(skill, _skill)) return;
        _skill = skill;
        Face.ActiveSelf = skill != null;
        if (skill != null) Icon.Sprite = World.Assets.Sprite($"icon_skill/{skill!.Skill.IconName}");
    }

    private void Write(int seconds)
    {
        if (seconds == _seconds) return;
        if (seconds == 0 && _seconds > 0) Icon.Transform.LocalScale = new Vector3(Jump);
        _seconds = seconds;
        Shade.Object.ActiveSelf = Seconds.Object.ActiveSelf = seconds > 0;
        Seconds.Write($"{seconds}");
    }
}
