namespace Eightfold;

/// <summary>The pages of the developers' board, in their order.</summary>
public enum BoardPage { Battle, Start, Wealth, Heroes, Progress, Quests, Events, People, Draws, Game }
