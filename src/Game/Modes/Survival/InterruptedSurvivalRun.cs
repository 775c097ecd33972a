namespace Eightfold;

/// <summary>Claims the rewards of an interrupted survival run on the home screen.</summary>
public sealed class InterruptedSurvivalRun : SceneComponent
{
    private bool _isRequestPending;

    protected override void OnCreated() => AccountSignals.PartsRequestAnswered.Listen(this, ClaimRewards, PlayerDataType.SURVIVAL);

    protected override void OnFirstFrame() => ClaimRewards();

    private void ClaimRewards()
    {
        if (_isRequestPending || DataAccountPlayer.PlayerSurvival?.UnfinishedRun is not { } run || !TutorialManager.IsCompleted) return;
        _isRequestPending = true;
        SurvivalHandler.ReportResult(run, reward =>
        {
            _isRequestPending = false;
            MainMenuCanvas.Open<ModuleUISurvivalResult>(PanelType.SurvivalBattleResult)?.Show(run, reward);
        }, refused: Forget);

        // If the server refuses the run, another attempt won't help.
        void Forget()
        {
            _isRequestPending = false;
            DataAccountPlayer.PlayerSurvival!.UnfinishedRun = null;
        }
    }
}
