namespace Eightfold;

/// <summary>Set of currencies in the top bar, by kind of screen.</summary>
public enum TopBarLayout { Main, Shop, HeroCoinShop, BossTrialShop, Gacha, Equipment, Bonuses, Arena, Dungeons, Heroes, Survival, Survival2, Event }
