namespace Eightfold;

/// <summary>
/// Where the assets lie that game and server read: <c>Loaders.HeroBanner.Get(3)</c>. Each folder names those of its own
/// features in a part of this class.
/// </summary>
public static partial class Loaders;
