namespace Eightfold;

/// <summary>Blocks the whole screen during a request. It isn't a panel: the back key and the panel history ignore it.</summary>
public sealed class RequestBlocker : SceneComponent
{
    private const float SpinnerDelaySeconds = 2;

    public bool IsOpened { get; private set; }

    /// <summary>Spinner, shown only during longer waits.</summary>
    [FromTemplate] private SceneObject ObjectWaiting { get; set; } = null!;

    /// <summary>Blocks the screen. If it is already blocked, the timeout starts again.</summary>
    /// <param name="onTimeout">Called if the screen is still blocked at the timeout.</param>
    public void Show(Action onTimeout, float timeoutSeconds)
    {
        ObjectWaiting.ActiveSelf = false;
        IsOpened = true;
        Transform.SetAsLastSibling();
        Object.ActiveSelf = true;
        StopRoutines();
        Start(WaitForTimeout(onTimeout, timeoutSeconds));
    }

    public void Close()
    {
        // No sound if the spinner was never visible.
        if (ObjectWaiting.IsActive) SoundManager.Instance.PlaySound(SoundType.HidePopUp);
        IsOpened = Object.ActiveSelf = false;
    }

    private IEnumerator<Wait> WaitForTimeout(Action onTimeout, float timeoutSeconds)
    {
        yield return Wait.RealSeconds(SpinnerDelaySeconds);
        ObjectWaiting.ActiveSelf = true;
        yield return Wait.RealSeconds(timeoutSeconds - SpinnerDelaySeconds);
        Close();
        onTimeout();
    }
}
