namespace Eightfold;

/// <summary>Debug tools for battles and the training scene. Each child object is a tool that works while it is active.</summary>
public sealed class BattleDebugTools : SceneComponent
{
    /// <summary>The instance of the current scene, created on first use.</summary>
    public static BattleDebugTools Instance =>
        World.Scenes.Find<BattleDebugTools>().OrNull() ?? World.Assets.Template("ui/developer/battle_tools")!.Create().Get<BattleDebugTools>()!;

    /// <summary>The hero that the player controls.</summary>
    [AliveOrNull]
    public static PlayerController? Hero =>
    ManagerModeBase.Instance?.PlayerTeam.CurrentHero.OrNull() ?? World.Scenes.Find<TrainingScene>().OrNull()?.Hero;

    /// <summary>All heroes of the player's team.</summary>
    public static IReadOnlyList<PlayerController> Heroes => ManagerModeBase.Instance?.PlayerTeam.Heroes ?? (Hero is { } hero ? [hero] : []);

    public SceneObject this[string tool] => Object.Child(tool)!;
}
