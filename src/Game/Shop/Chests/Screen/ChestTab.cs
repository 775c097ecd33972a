using System.Numerics;

namespace Eightfold;

/// <summary>Leads to a pair of chests, and says when one of them opens for nothing.</summary>
public sealed class ChestTab : SceneComponent
{
    /// <summary>The chest for common keys.</summary>
    public int Common { get; set; }

    public int Golden { get; set; }

    [FromTemplate] public Toggle Toggle { get; private set; } = null!;

    [FromTemplate] private SceneObject Gift { get; set; } = null!;

    /// <summary>It makes room for what stands below it.</summary>
    [FromTemplate] private UiTransform Label { get; set; } = null!;

    public ShopGachaPack ChestFor(bool isCommon) => Loaders.ShopGacha.Get()!.GetShopGachaPack(isCommon ? Common : Golden)!;

    public void Show(Buyer buyer)
    {
        Gift.ActiveSelf = ChestFor(isCommon: true).IsGift(buyer) || ChestFor(isCommon: false).IsGift(buyer);
        Label.Offset = new Vector2(0, Gift.ActiveSelf ? 12 : 0);
    }
}
