namespace Eightfold;

/// <summary>How the game finds an asset for its player. Where there is none, null comes back.</summary>
public static class LoaderExtensions
{
    private static LoadResourcesController Controller => LoadResourcesController.Instance;

    extension(Loader loader)
    {
        public T? Get<T>(int first = 0, int second = 0, int third = 0) where T : class, IAsset<T> => loader.Find<T>(first, second, third);

        public T? Get<T>(string name) where T : class, IAsset<T> => loader.Find<T>(name: name);

        public T? Get<T>(int first, string name) where T : class, IAsset<T> => loader.Find<T>(first, name: name);

        /// <summary>The asset for a difficulty, or that for the nearest one below.</summary>
        public T? Get<T>(int mapId, int stageId, DifficultLevel difficulty) where T : class, IAsset<T>
        {
            for (; difficulty >= DifficultLevel.Normal; difficulty--)
                if (Controller.Load<T>(loader, mapId, stageId, name: Enum.GetName(difficulty)) is { } asset)
                    return asset;
            return null;
        }

        private T? Find<T>(int first = 0, int second = 0, int third = 0, string? name = null) where T : class, IAsset<T>
        {
            if (loader.AbTest is { } trial) (first, second) = loader.ArgumentCount == 1 ? (Trials.VariantOf(trial), second) : (first, Trials.VariantOf(trial));
            if (Trials.IsMagical(loader.MagicalVariants, first) && loader.MagicalLoader!.Find<T>(first, second, third, name) is { } magical) return magical;
            return Controller.Load<T>(loader, first, second, third, name)
                ?? (loader.Fallback is { } other ? Controller.Load<T>(loader, other, second, third, name) : null);
        }
    }

    extension<T>(Loader<T> loader) where T : class, IAsset<T>
    {
        public T? Get(int first = 0, int second = 0, int third = 0) => loader.Find<T>(first, second, third);
    }
}
