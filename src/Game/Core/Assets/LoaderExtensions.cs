namespace Eightfold;

/// <summary>
/// Gets the assets of a loader in the variant that the player has in A/B tests. The arguments replace the placeholders
/// in the loader's path. Missing assets return null.
/// </summary>
public static class LoaderExtensions
{
    private static SceneAssetCache AssetCache => SceneAssetCache.Instance;

    extension(Loader loader)
    {
        public T? Get<T>(int firstId = 0, int secondId = 0, int thirdId = 0) where T : class, IAsset<T> => loader.Find<T>(firstId, secondId, thirdId);

        public T? Get<T>(string name) where T : class, IAsset<T> => loader.Find<T>(name: name);

        public T? Get<T>(int firstId, string name) where T : class, IAsset<T> => loader.Find<T>(firstId, name: name);

        /// <summary>Returns the asset for a difficulty, or for the nearest lower one that has any.</summary>
        public T? Get<T>(int mapId, int stageId, DifficultyLevel difficulty) where T : class, IAsset<T>
        {
            for (; difficulty >= DifficultyLevel.Normal; difficulty--)
                if (AssetCache.Load<T>(loader, mapId, stageId, name: Enum.GetName(difficulty)) is { } asset)
                    return asset;
            return null;
        }

        private T? Find<T>(int firstId = 0, int secondId = 0, int thirdId = 0, string? name = null) where T : class, IAsset<T>
        {
            if (loader.AbTest is { } test) (firstId, secondId) = loader.ArgumentCount == 1 ? (AbTests.GetFileVariant(test), secondId)
                : (firstId, AbTests.GetFileVariant(test));
            if (AbTests.HasMagicVariant(loader.HeroesWithMagicalVariant, firstId)
                && loader.MagicalLoader!.Find<T>(firstId, secondId, thirdId, name) is { } magical) return magical;
            return AssetCache.Load<T>(loader, firstId, secondId, thirdId, name)
                ?? (loader.FallbackId is { } fallback ? AssetCache.Load<T>(loader, fallback, secondId, thirdId, name) : null);
        }
    }

    extension<T>(Loader<T> loader) where T : class, IAsset<T>
    {
        public T? Get(int firstId = 0, int secondId = 0, int thirdId = 0) => loader.Find<T>(firstId, secondId, thirdId);
    }
}
