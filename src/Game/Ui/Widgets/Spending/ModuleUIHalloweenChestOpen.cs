namespace Eightfold;

/// <summary>Opens chests of one kind. A press on the chest says what can be in it.</summary>
public sealed class ModuleUIHalloweenChestOpen : ItemCountPopup
{
    public void InitData(Resource halloweenChest, Action? onOpenChestSuccess = null)
    {
        Init(halloweenChest, halloweenChest.Value, onOpenChestSuccess);
        TitleName.Content = UtilityGame.GetLocalizeFromType(halloweenChest.Type, halloweenChest.Id);
        SubTitle.Object.ActiveSelf = false;
        Description.Content = UtilityGame.GetDescriptionFromType(halloweenChest.Type, halloweenChest.Id);
    }

    public void ShowChances() =>
        MainMenuCanvas.Open<ModuleUIGachaRate>(MainMenuPanelType.GachaRate)?.Init(ItemRecords.Find(Item.Type, Item.Id)!.Pack);

    protected override void OnCreated()
    {
        base.OnCreated();
        Cell.SetOnClick(_ => ShowChances());
    }

    protected override void Send(Resource chest, int count, Action<FullReward> done, Action refused) =>
        ItemInteractsHandler.OpenChestItem(new Resource(chest.Type, chest.Id, count), done, refused);
}
