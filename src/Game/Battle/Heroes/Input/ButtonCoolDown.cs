using System.Numerics;

namespace Eightfold;

/// <summary>
/// Button with a cooldown. It shows the remaining seconds, and glows when the action is ready. A locked button shows
/// the level that unlocks it.
/// </summary>
public sealed class ButtonCoolDown : SceneComponent
{
    /// <summary>Scale of the icon at the moment when the cooldown ends. It shrinks back at once.</summary>
    private const float ReadyIconScale = 1.25f;

    private float _timeCoolDownMax = 1;

    /// <summary>Whether the button is for an ultimate skill. A sound plays when that is ready.</summary>
    public bool IsSkillUltimate { get; set; }

    public bool IsLock { get; private set; }

    public float TimeCoolDown { get; private set; }

    public bool IsCoolDown => TimeCoolDown > 0;

    /// <summary>Part of the button that can be pressed, with everything on it.</summary>
    [FromTemplate] public SceneObject Face { get; private set; } = null!;

    [FromTemplate] public Image Icon { get; private set; } = null!;

    /// <summary>Hint that shows the key for the same action.</summary>
    [FromTemplate] public ActionKeyHint Key { get; private set; } = null!;

    [FromTemplate] private Image ImgCoolDown { get; set; } = null!;
    [FromTemplate] private Image Ring { get; set; } = null!;
    [FromTemplate] private Text TxtTimeCoolDown { get; set; } = null!;
    [FromTemplate] private SceneObject ImgLockBtn { get; set; } = null!;
    [FromTemplate] private Text TxtLvUnlock { get; set; } = null!;

    /// <summary>Glow in the hero's colour while the action is ready.</summary>
    [FromTemplate] private Image? Ready { get; set; }

    /// <param name="icon">New icon; null keeps the current one.</param>
    /// <param name="levelRequired">Level shown on a locked button; 0 for none.</param>
    public void InitButton(bool isLock, Sprite? icon = null, int levelRequired = 0)
    {
        SetLock(isLock);
        TxtLvUnlock.Object.ActiveSelf = levelRequired > 0;
        if (isLock && levelRequired > 0) TxtLvUnlock.Write($"{Keys.LV.Localize()} {levelRequired}");
        if (icon is not null) Icon.Sprite = icon;
        Face.ActiveSelf = !isLock;
        ShowRemaining(0);
    }

    public void SetLock(bool isLock) => IsLock = ImgLockBtn.ActiveSelf = isLock;

    public void StartCoolDown(float seconds)
    {
        _timeCoolDownMax = seconds;
        ShowRemaining(seconds);
    }

    public void UpdateCoolDown(float seconds)
    {
        if (seconds > 0) ShowRemaining(seconds);
        else ClearCoolDown();
    }

    /// <param name="seconds">Seconds added to the cooldown; negative values shorten it.</param>
    public void UpdateCoolDownBonus(float seconds) => UpdateCoolDown(TimeCoolDown + seconds);

    public void ClearCoolDown()
    {
        if (IsCoolDown && !IsLock)
        {
            Icon.Transform.LocalScale = new Vector3(ReadyIconScale);
            if (IsSkillUltimate) SoundManager.Instance.PlayAudioSE(TypeSoundSE.UltimateReady);
        }
        ShowRemaining(0);
    }

    /// <summary>Sets the glow to the colour of the hero.</summary>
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

    private void ShowRemaining(float remainingSeconds)
    {
        TimeCoolDown = remainingSeconds;
        ImgCoolDown.Object.ActiveSelf = TxtTimeCoolDown.Object.ActiveSelf = IsCoolDown;
        if (IsCoolDown)
        {
            // Some effects lengthen a running cooldown beyond its full length.
            ImgCoolDown.Fill = remainingSeconds / Math.Max(remainingSeconds, _timeCoolDownMax);
            TxtTimeCoolDown.Write($"{MathF.Ceiling(remainingSeconds * 10) / 10:n1}");
        }
        Ring.Fill = IsCoolDown ? 1 - ImgCoolDown.Fill : 0;
        if (Ready.OrNull() is { } ready) ready.Object.ActiveSelf = !IsCoolDown && !IsLock;
    }
}
