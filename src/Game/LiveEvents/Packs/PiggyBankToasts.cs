namespace Eightfold;

/// <summary>Shows toasts with the amounts that a won stage adds to the piggy banks.</summary>
public sealed class PiggyBankToasts : SceneComponent
{
    private const float ToastPauseSeconds = 0.3f, ToastSeconds = 1.35f;

    protected override void OnCreated() => BattleSignals.StageCleared.Listen(this, fullStageId => Start(ShowToasts(fullStageId)));

    private static IEnumerator<Wait> ShowToasts(int fullStageId)
    {
        // The amounts are read before the first pause. By the second toast, the account already contains them.
        foreach (var (bank, saved) in PiggyBank.All.Select(bank => (bank, bank.GetGain(PlayerContext.Local, fullStageId))).ToList())
        {
            if (saved is not { } gain) continue;
            yield return Wait.RealSeconds(ToastPauseSeconds);
            PopupManager.Instance.OpenToastOnTop(bank.GetGainText(gain), ToastSeconds);
            yield return Wait.RealSeconds(ToastSeconds);
        }
    }
}
