/*
 * Checks the price of a new board locally, then asks the server and books the cost when it
 * answers.
 */
namespace Eightfold;

/// <summary>Replaces the quests on the tavern's board.</summary>
public static class TavernHandler
{
    public static void ReplaceQuests()
    {
        if (LiveEvents.Tavern is not { ActiveContext: { } context, TypedProgress: { } progress }) return;
        if (!ResourcesUtil.Instance.CanAfford([.. progress.BuyRefresh(context).Costs])) ShopHandler.ShowRefusal(LogicCode.NOT_ENOUGH_RESOURCES);
        else Requests.Ask(OpCode.EVENT_TAVERN_REFRESH, null, () =>
        {
            // Progress is read again, as it may have been replaced while the request ran.
            ResourcesUtil.Instance.ApplyChange((LiveEvents.Tavern.TypedProgress ?? progress).BuyRefresh(context));
            ShopSignals.Changed.Post();
        });
    }
}
