using System.Xml.Linq;

namespace Eightfold.Engine;

/// <summary>Layers of a part's drawing, in drawing order.</summary>
internal enum PartLayer : byte
{
    /// <summary>The dark silhouette.</summary>
    Ink,

    /// <summary>Edge of the silhouette, lit by the scene.</summary>
    Rim,

    /// <summary>Glowing shapes, which are visible in the dark.</summary>
    Light,

    /// <summary>Soft light around the glowing shapes, drawn partly additively.</summary>
    Halo,
}

internal static class PartLayerExtensions
{
    public static PartLayer Of(XElement element) => (string?)element.Attribute("class") switch
    {
        "rim" => PartLayer.Rim,
        "glow" => IsSoft(element) ? PartLayer.Halo : PartLayer.Light,
        _ => PartLayer.Ink,
    };

    private static bool IsSoft(XElement element) =>
        element.Attribute("filter") is not null || ((string?)element.Attribute("fill"))?.StartsWith("url(") == true;
}
