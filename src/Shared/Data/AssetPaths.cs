namespace Eightfold;

/// <summary>
/// Paths of the assets that game and server read: <c>AssetPaths.TowerFloors.Get(3)</c>. Each folder declares those of its
/// own features in a part of this class.
/// </summary>
public static partial class AssetPaths;
