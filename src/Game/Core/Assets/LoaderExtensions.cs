namespace Eightfold;

/// <summary>
/// Gets the assets of a loader in the variant that the player has in A/B tests. The arguments replace the placeholders
/// in the loader's path. Missing assets return null.
/// </summary>
public static class LoaderExtensions
{
    private static SceneAssetCache Controller => SceneAssetCache.Instance;

    extension(Loader loader)
    {
        public T? Get<T>(int first = 0, int second = 0, int third = 0) where T : class, IAsset<T> => loader.Find<T>(first, second, third);

        public T? Get<T>(string name) where T : class, IAsset<T> => loader.Find<T>(name: name);

        public T? Get<T>(int first, string name) where T : class, IAsset<T> => loader.Find<T>(first, name: name);

        /// <summary>Returns the asset for a difficulty, or for the nearest lower one that has any.</summary>
        public T? Get<T>(int mapId, int stageId, DifficultyLevel difficulty) where T : class, IAsset<T>
        {
            for (; difficulty >= DifficultyLevel.Normal; difficulty--)
                if (Controller.Load<T>(loader, mapId, stageId, name: Enum.GetName(difficulty)) is { } asset)
                    return asset;
            return null;
        }

        private T? Find<T>(int first = 0, int second = 0, int third = 0, string? name = null) where T : class, IAsset<T>
        {
            if (loader.AbTest is { } test) (first, second) = loader.ArgumentCount == 1 ? (AbTests.GetFileVariant(test), second)
                : (first, AbTests.GetFileVariant(test));
            if (AbTests.HasMagicVariant(loader.HeroesWithMagicalVariant, first)
                && loader.MagicalLoader!.Find<T>(first, second, third, name) is { } magical) return magical;
            return Controller.Load<T>(loader, first, second, third, name)
                ?? (loader.FallbackId is { } fallback ? Controller.Load<T>(loader, fallback, second, third, name) : null);
        }
    }

    extension<T>(Loader<T> loader) where T : class, IAsset<T>
    {
        public T? Get(int first = 0, int second = 0, int third = 0) => loader.Find<T>(first, second, third);
    }
}
