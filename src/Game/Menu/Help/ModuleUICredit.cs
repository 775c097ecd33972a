namespace Eightfold;

/// <summary>Credits with their own music. It continues until another screen starts a different one.</summary>
public sealed class ModuleUICredit : AnimatedPanel
{
    protected override void OnShow() => SoundManager.Instance.PlayMusic(SoundType.Credit);
}
