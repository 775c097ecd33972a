namespace Eightfold;

/// <summary>Covers the whole screen while the server is asked. The back key and the panels below know nothing of it.</summary>
public sealed class WaitingOpCode : SceneComponent
{
    private const float UntilSpinner = 2;

    public bool IsOpened { get; private set; }

    /// <summary>Shown once the player has waited a while.</summary>
    [FromTemplate]
    private SceneObject ObjectWaiting { get; set; } = null!;

    /// <summary>Covers the screen, anew if it does already.</summary>
    /// <param name="tooLate">Called when it wasn't closed in time.</param>
    public void Show(Action tooLate, float timeOut)
    {
        ObjectWaiting.ActiveSelf = false;
        IsOpened = true;
        Transform.SetAsLastSibling();
        Object.ActiveSelf = true;
        StopRoutines();
        Start(GiveUp(tooLate, timeOut));
    }

    public void Close()
    {
        // A short wait is never noticed.
        if (ObjectWaiting.IsActive) SoundManager.Instance.PlayAudioSE(TypeSoundSE.HidePopUp);
        IsOpened = Object.ActiveSelf = false;
    }

    private IEnumerator<Wait> GiveUp(Action tooLate, float timeOut)
    {
        yield return Wait.RealSeconds(UntilSpinner);
        ObjectWaiting.ActiveSelf = true;
        yield return Wait.RealSeconds(timeOut - UntilSpinner);
        Close();
        tooLate();
    }
}
