namespace Eightfold;

/// <summary>Blocks the whole screen during a request. It isn't a panel: the back key and the panel history ignore it.</summary>
public sealed class WaitingOpCode : SceneComponent
{
    private const float UntilSpinner = 2;

    public bool IsOpened { get; private set; }

    /// <summary>Spinner, shown only during longer waits.</summary>
    [FromTemplate]
    private SceneObject ObjectWaiting { get; set; } = null!;

    /// <summary>Blocks the screen. If it is already blocked, the timeout starts again.</summary>
    /// <param name="tooLate">Called if the screen is still blocked at the timeout.</param>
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
        // No sound if the spinner was never visible.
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
