namespace Eightfold;

/// <summary>A run that was broken off is paid at home for as far as it came, once.</summary>
public sealed class SurvivalLastMatchListener : SceneComponent
{
    private bool _isAsking;

    protected override void OnCreated() => AccountSignals.GetDataPlayer.Listen(this, ExecuteClaimLastMatch, PlayerDataType.SURVIVAL);

    protected override void OnFirstFrame() => ExecuteClaimLastMatch();

    private void ExecuteClaimLastMatch()
    {
        if (_isAsking || DataAccountPlayer.PlayerSurvival?.SavedLastMatch is not { } run || !TutorialManager.IsAllTutorialCompleted) return;
        _isAsking = true;
        SurvivalHandler.CompleteSurvival(run, reward =>
        {
            _isAsking = false;
            MainMenuCanvas.Open<ModuleUISurvivalResult>(MainMenuPanelType.SurvivalBattleResult)?.Show(run, reward);
        }, refused: Forget);

        // What the server doesn't know any more it won't pay later either.
        void Forget()
        {
            _isAsking = false;
            DataAccountPlayer.PlayerSurvival!.SavedLastMatch = null;
        }
    }
}
