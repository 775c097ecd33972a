using System.Numerics;

namespace Eightfold;

/// <summary>Keeps a button of the battle locked until it has been explained. Its keys do nothing until then either.</summary>
public sealed class ButtonActionTutorial : SceneComponent
{
    private const float SizeOfBurst = 0.32f;

    private bool _isLocked;

    /// <summary>The level that the lock speaks of.</summary>
    public int LevelUnlock { get; set; }

    public string Action => Object.Get<ActionButton>()!.Action;

    private ButtonCoolDown Button => Object.Get<ButtonCoolDown>()!;

    public void LockAction() => _isLocked = true;

    public void UnlockAction()
    {
        if (!_isLocked) return;
        _isLocked = false;
        Button.InitButton(isLock: false);
        World.Assets.Template("ui/heroes/burst")!.Create(Transform).Transform.LocalScale = new Vector3(SizeOfBurst);
    }

    /// <summary>A hero who comes in brings his buttons along.</summary>
    protected override void OnLateFrame()
    {
        if (_isLocked && !Button.IsLock) Button.InitButton(isLock: true, levelRequired: LevelUnlock);
    }
}
