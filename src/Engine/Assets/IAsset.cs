namespace Eightfold.Engine;

/// <summary>
/// An asset that is loaded from the content folder by name. Code calls <see cref="AssetStore.Get{T}"/>. In an XML
/// template, an attribute contains the name, and the asset is assigned to the component's property.
/// </summary>
public interface IAsset<TSelf> : IAsset where TSelf : class, IAsset<TSelf>
{
    /// <summary>Loads the asset. Returns null if it doesn't exist, and throws a <see cref="ContentException"/> if it's broken.</summary>
    static abstract TSelf? Load(AssetStore assets, string name);
}

/// <inheritdoc cref="IAsset{TSelf}"/>
public interface IAsset
{
    /// <summary>Whether the asset is loaded, so that a scene that needs it can start.</summary>
    bool IsReady => true;
}
