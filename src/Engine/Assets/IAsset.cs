namespace Eightfold.Engine;

/// <summary>
/// Something made from files below the content folder and found by name, with <see cref="AssetStore.Get{T}"/> or from
/// an attribute of a template whose field has this type.
/// </summary>
public interface IAsset<TSelf> : IAsset where TSelf : class, IAsset<TSelf>
{
    /// <summary>Reads it; null when there is none of that name, a <see cref="ContentException"/> when it is broken.</summary>
    static abstract TSelf? Load(AssetStore assets, string name);
}

/// <inheritdoc cref="IAsset{TSelf}"/>
public interface IAsset
{
    /// <summary>Whether a scene that needs it can start.</summary>
    bool IsReady => true;
}
