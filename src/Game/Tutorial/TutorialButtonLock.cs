using System.Numerics;

namespace Eightfold;

/// <summary>Locks a battle button and its keys until the tutorial has reached it.</summary>
public sealed class TutorialButtonLock : SceneComponent
{
    private const float BurstScale = 0.32f;

    private bool _isLocked;

    /// <summary>Hero level that the lock shows as the requirement.</summary>
    public int UnlockLevel { get; set; }

    public string Action => Object.Get<ActionButton>()!.Action;

    private CooldownButton Button => Object.Get<CooldownButton>()!;

    public void Lock() => _isLocked = true;

    public void Unlock()
    {
        if (!_isLocked) return;
        _isLocked = false;
        Button.Init(isLocked: false);
        World.Assets.Template("ui/heroes/burst")!.Create(Transform).Transform.LocalScale = new Vector3(BurstScale);
    }

    /// <summary>Locks the button again if it was unlocked for a hero who entered the field.</summary>
    protected override void OnLateFrame()
    {
        if (_isLocked && !Button.IsLocked) Button.Init(isLocked: true, requiredLevel: UnlockLevel);
    }
}
