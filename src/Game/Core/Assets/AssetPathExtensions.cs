namespace Eightfold;

/// <summary>
/// Loads the assets of a path in the variant that the player has in A/B tests. The arguments replace the placeholders in
/// the path. Missing assets return null.
/// </summary>
public static class AssetPathExtensions
{
    private static SceneAssetCache AssetCache => SceneAssetCache.Instance;

    extension(AssetPath path)
    {
        public T? Get<T>(int firstId = 0, int secondId = 0) where T : class, IAsset<T> => path.Find<T>(firstId, secondId);

        public T? Get<T>(string name) where T : class, IAsset<T> => path.Find<T>(name: name);

        public T? Get<T>(int firstId, string name) where T : class, IAsset<T> => path.Find<T>(firstId, name: name);

        /// <summary>Returns the asset for a difficulty, or for the nearest lower one that has any.</summary>
        public T? Get<T>(int mapId, int stageId, DifficultyLevel difficulty) where T : class, IAsset<T>
        {
            for (; difficulty >= DifficultyLevel.Normal; difficulty--)
                if (AssetCache.Load<T>(path, mapId, stageId, Enum.GetName(difficulty)) is { } asset)
                    return asset;
            return null;
        }

        private T? Find<T>(int firstId = 0, int secondId = 0, string? name = null) where T : class, IAsset<T>
        {
            if (path.AbTest is { } test) (firstId, secondId) = path.ArgumentCount == 1 ? (AbTests.GetFileVariant(test), secondId)
                : (firstId, AbTests.GetFileVariant(test));
            if (AbTests.HasMagicVariant(path.HeroesWithMagicalVariant, firstId)
                && path.MagicalVariant!.Find<T>(firstId, secondId, name) is { } magical)
                return magical;
            return AssetCache.Load<T>(path, firstId, secondId, name)
                ?? (path.FallbackId is { } fallback ? AssetCache.Load<T>(path, fallback, secondId, name) : null);
        }
    }

    extension<T>(AssetPath<T> path) where T : class, IAsset<T>
    {
        public T? Get(int firstId = 0, int secondId = 0) => path.Find<T>(firstId, secondId);
    }
}
