using System.Numerics;

namespace Eightfold;

/// <summary>
/// A button that has to be waited for after each use: it counts the seconds, and shines when a great skill is ready. A
/// locked one says from which level on it can be used.
/// </summary>
public sealed class ButtonCoolDown : SceneComponent
{
    /// <summary>The picture jumps a little when the time has come.</summary>
    private const float Jump = 1.25f;

    private float _timeCoolDownMax = 1;

    public bool IsSkillUltimate { get; set; }

    public bool IsLock { get; private set; }

    /// <summary>Seconds left.</summary>
    public float TimeCoolDown { get; private set; }

    public bool IsCoolDown => TimeCoolDown > 0;

    /// <summary>What can be pressed, with all that is on it.</summary>
    [FromTemplate] public SceneObject Face { get; private set; } = null!;

    [FromTemplate] public Image Icon { get; private set; } = null!;

    /// <summary>That does the same.</summary>
    [FromTemplate] public KeyCap Key { get; private set; } = null!;

    [FromTemplate] private Image ImgCoolDown { get; set; } = null!;
    [FromTemplate] private Image Ring { get; set; } = null!;
    [FromTemplate] private Text TxtTimeCoolDown { get; set; } = null!;
    [FromTemplate] private SceneObject ImgLockBtn { get; set; } = null!;
    [FromTemplate] private Text TxtLvUnlock { get; set; } = null!;

    /// <summary>Shines in the hero's colour while the button waits to be used.</summary>
    [FromTemplate] private Image? Ready { get; set; }

    /// <param name="picture">Without one, the button keeps its own.</param>
    /// <param name="levelRequired">Told by a locked button, if above 0.</param>
    public void InitButton(bool isLock, Sprite? picture = null, int levelRequired = 0)
    {
        SetLock(isLock);
        TxtLvUnlock.Object.ActiveSelf = levelRequired > 0;
        if (isLock && levelRequired > 0) TxtLvUnlock.Write($"{Keys.LV.Localize()} {levelRequired}");
        if (picture is not null) Icon.Sprite = picture;
        Face.ActiveSelf = !isLock;
        Show(0);
    }

    public void SetLock(bool isLock) => IsLock = ImgLockBtn.ActiveSelf = isLock;

    public void StartCoolDown(float valueTime)
    {
        _timeCoolDownMax = valueTime;
        Show(valueTime);
    }

    /// <summary>So many seconds are left.</summary>
    public void UpdateCoolDown(float valueTime)
    {
        if (valueTime > 0) Show(valueTime);
        else ClearCoolDown();
    }

    /// <param name="valueTimeBonus">More seconds to wait; below 0, less.</param>
    public void UpdateCoolDownBonus(float valueTimeBonus) => UpdateCoolDown(TimeCoolDown + valueTimeBonus);

    /// <summary>It can be used again.</summary>
    public void ClearCoolDown()
    {
        if (IsCoolDown && !IsLock)
        {
            Icon.Transform.LocalScale = new Vector3(Jump);
            if (IsSkillUltimate) SoundManager.Instance.PlayAudioSE(TypeSoundSE.UltimateReady);
        }
        Show(0);
    }

    /// <summary>The button is this hero's now.</summary>
    public void ChangeEffectUltimate(PlayerController controller)
    {
        if (Ready.OrNull() is { } ready) ready.Color = controller.Color;
    }

    protected override void OnCreated() =>
        BattleSignals.ChangeEffectUltimate.Listen(this, ChangeEffectUltimate);

    protected override void OnEveryFrame()
    {
        Icon.Transform.LocalScale += (Vector3.One - Icon.Transform.LocalScale) * 0.15f;
        if (IsCoolDown) UpdateCoolDown(TimeCoolDown - World.Time.Delta);
    }

    private void Show(float left)
    {
        TimeCoolDown = left;
        ImgCoolDown.Object.ActiveSelf = TxtTimeCoolDown.Object.ActiveSelf = IsCoolDown;
        if (IsCoolDown)
        {
            // More than the whole time may be left: some things add to it.
            ImgCoolDown.Fill = left / Math.Max(left, _timeCoolDownMax);
            TxtTimeCoolDown.Write($"{MathF.Ceiling(left * 10) / 10:n1}");
        }
        Ring.Fill = IsCoolDown ? 1 - ImgCoolDown.Fill : 0;
        if (Ready.OrNull() is { } ready) ready.Object.ActiveSelf = !IsCoolDown && !IsLock;
    }
}
