namespace Eightfold;

/// <summary>Who made the game, with music of their own, which plays on until another screen wants some.</summary>
public sealed class ModuleUICredit : AnimatorUGUIPanel
{
    protected override void OnShow() => SoundManager.Instance.PlayAudioBGM(TypeSoundSE.Credit);
}
