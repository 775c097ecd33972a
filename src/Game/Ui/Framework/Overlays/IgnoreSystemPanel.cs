namespace Eightfold;

/// <summary>
/// Covers the whole screen until something has come from the server. The back key and the panels below know nothing
/// of it.
/// </summary>
public abstract class IgnoreSystemPanel : SceneComponent
{
    private const float UntilSpinner = 2;

    private Action? _success;
    private Action? _timeOut;

    public bool IsOpened { get; private set; }

    /// <summary>Shown once the player has waited a while.</summary>
    [FromTemplate]
    private SceneObject ObjectWaiting { get; set; } = null!;

    /// <summary>Covers the screen, anew if it does already: only the latest caller is told how it ends.</summary>
    private protected void Cover(Action? onSuccess, Action? onTimeOut, float timeOut)
    {
        (_success, _timeOut) = (onSuccess, onTimeOut);
        ObjectWaiting.ActiveSelf = false;
        IsOpened = true;
        Transform.SetAsLastSibling();
        Object.ActiveSelf = true;
        StopRoutines();
        Start(GiveUp(Math.Max(timeOut, UntilSpinner)));
    }

    /// <summary>What it waited for has come.</summary>
    private protected void Success()
    {
        if (IsOpened) End(_success);
    }

    private IEnumerator<Wait> GiveUp(float timeOut)
    {
        yield return Wait.RealSeconds(UntilSpinner);
        ObjectWaiting.ActiveSelf = true;
        yield return Wait.RealSeconds(timeOut - UntilSpinner);
        End(_timeOut);
    }

    /// <summary>Uncovers the screen first: the action may well cover it again.</summary>
    private void End(Action? action)
    {
        (_success, _timeOut) = (null, null);
        IsOpened = false;
        SoundManager.Instance.PlayAudioSE(TypeSoundSE.HidePopUp);
        Object.ActiveSelf = false;
        action?.Invoke();
    }
}
