namespace Eightfold;

/// <summary>What turns around a legend. Only the player's own has it: of two who look alike he sees at once whose is whose.</summary>
public sealed class SpinLegend : SceneComponent
{
    protected override void OnFirstFrame() => Object.ActiveSelf = Object.GetInParents<PlayerController>() is not { IsHeroAI: true };
}
