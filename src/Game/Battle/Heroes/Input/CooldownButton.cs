using System.Numerics;

namespace Eightfold;

/// <summary>
/// Button with a cooldown. It shows the remaining seconds, and glows when the action is ready. A locked button shows
/// the level that unlocks it.
/// </summary>
public sealed class CooldownButton : SceneComponent
{
    /// <summary>Scale of the icon at the moment when the cooldown ends. It shrinks back at once.</summary>
    private const float ReadyIconScale = 1.25f;

    private float _fullCooldownSeconds = 1;

    /// <summary>Whether the button is for an ultimate skill. A sound plays when that is ready.</summary>
    public bool IsUltimate { get; set; }

    public bool IsLocked { get; private set; }

    public float RemainingSeconds { get; private set; }

    public bool IsCoolingDown => RemainingSeconds > 0;

    /// <summary>Part of the button that can be pressed, with everything on it.</summary>
    [FromTemplate] public SceneObject Face { get; private set; } = null!;

    [FromTemplate] public Image Icon { get; private set; } = null!;

    /// <summary>Hint that shows the key for the same action.</summary>
    [FromTemplate] public ActionKeyHint Key { get; private set; } = null!;

    [FromTemplate] private Image CooldownShade { get; set; } = null!;
    [FromTemplate] private Image Ring { get; set; } = null!;
    [FromTemplate] private Text RemainingSecondsText { get; set; } = null!;
    [FromTemplate] private SceneObject LockImage { get; set; } = null!;
    [FromTemplate] private Text UnlockLevelText { get; set; } = null!;

    /// <summary>Glow in the hero's colour while the action is ready.</summary>
    [FromTemplate] private Image? Ready { get; set; }

    /// <param name="icon">New icon; null keeps the current one.</param>
    /// <param name="requiredLevel">Level shown on a locked button; 0 for none.</param>
    public void Init(bool isLocked, Sprite? icon = null, int requiredLevel = 0)
    {
        SetLocked(isLocked);
        UnlockLevelText.Object.ActiveSelf = requiredLevel > 0;
        if (isLocked && requiredLevel > 0) UnlockLevelText.Write($"{TextKeys.LEVEL_LABEL.Localize()} {requiredLevel}");
        if (icon is not null) Icon.Sprite = icon;
        Face.ActiveSelf = !isLocked;
        ShowRemaining(0);
    }

    public void SetLocked(bool isLocked) => IsLocked = LockImage.ActiveSelf = isLocked;

    public void StartCooldown(float seconds)
    {
        _fullCooldownSeconds = seconds;
        ShowRemaining(seconds);
    }

    public void SetRemainingSeconds(float seconds)
    {
        if (seconds > 0) ShowRemaining(seconds);
        else EndCooldown();
    }

    /// <param name="seconds">Seconds added to the cooldown; negative values shorten it.</param>
    public void ExtendCooldown(float seconds) => SetRemainingSeconds(RemainingSeconds + seconds);

    public void EndCooldown()
    {
        if (IsCoolingDown && !IsLocked)
        {
            Icon.Transform.LocalScale = new Vector3(ReadyIconScale);
            if (IsUltimate) SoundManager.Instance.PlaySound(SoundType.UltimateReady);
        }
        ShowRemaining(0);
    }

    /// <summary>Sets the glow to the colour of the hero.</summary>
    public void SetGlowColor(PlayerController hero)
    {
        if (Ready.OrNull() is { } ready) ready.Color = hero.Color;
    }

    protected override void OnCreated() =>
        BattleSignals.UltimateGlowColorChanged.Listen(this, SetGlowColor);

    protected override void OnEveryFrame()
    {
        Icon.Transform.LocalScale += (Vector3.One - Icon.Transform.LocalScale) * 0.15f;
        if (IsCoolingDown) SetRemainingSeconds(RemainingSeconds - World.Time.Delta);
    }

    private void ShowRemaining(float remainingSeconds)
    {
        RemainingSeconds = remainingSeconds;
        CooldownShade.Object.ActiveSelf = RemainingSecondsText.Object.ActiveSelf = IsCoolingDown;
        if (IsCoolingDown)
        {
            // Some effects lengthen a running cooldown beyond its full length.
            CooldownShade.FillAmount = remainingSeconds / Math.Max(remainingSeconds, _fullCooldownSeconds);
            RemainingSecondsText.Write($"{MathF.Ceiling(remainingSeconds * 10) / 10:n1}");
        }
        Ring.FillAmount = IsCoolingDown ? 1 - CooldownShade.FillAmount : 0;
        if (Ready.OrNull() is { } ready) ready.Object.ActiveSelf = !IsCoolingDown && !IsLocked;
    }
}
