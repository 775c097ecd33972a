namespace Eightfold;

/// <summary>Pages of the developers' cheat board, in their order.</summary>
public enum CheatPage { Battle, Start, Wealth, Heroes, Progress, Quests, Events, People, Draws, Game }
