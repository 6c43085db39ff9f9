namespace Orvane.World.Scenarios;

/// <summary>What all scenarios of this world share: the kinds of ground, the sides, and the troops of 1911.</summary>
static class SharedWorld
{
    public const string terrains = """
        # name     | domain | cost | attack, defence, morale | traits
        Plain      | Land | 1 | 0, 0, 0   |
        Farmland   | Land | 1 | 0, 0, 0   |
        Forest     | Land | 2 | 0, 1, 0   | isDifficult, maxCU 12, reconModifier 1, allowCavalerySup no, forbidBreakthrough
        Hills      | Land | 2 | 0, 1, 0   | isDifficult, maxCU 12, pursuitModifier -1
        Mountains  | Land | 3 | -1, 1, 1  | isDifficult, maxCU 6, allowSupply no, forbidPursuit, forbidBreakthrough, allowCavalerySup no, allowHeavySup no, siegeModifier -1
        Shore Sea  | Sea  | 1 | 0, 0, 0   | allowArtillerySup no
        Open Sea   | Sea  | 1 | 0, 0, 0   | reconModifier -1, allowArtillerySup no
        """;

    public const string kinds = """
        # kind      | English/French/French in short | type | moves by | attack/defence | steps | morale | moves | price | load | traits
        infantry    | Infantry/régiment d'infanterie/d'infanterie | Combat    | Land | Land 4/5 | 4 | 5 | 3 | 4 | 2 |
        guard       | Guards/régiment de la garde/de la garde | Combat    | Land | Land 5/5 | 4 | 7 | 3 | 7 | 2 | isGuard, isElite
        levy        | Levy/régiment de conscrits/conscrits | Combat    | Land | Land 4/4 | 4 | 4 | 3 | 3 | 2 |
        fusiliers   | Fusiliers/régiment de fusiliers/fusiliers | Combat    | Land | Land 4/6 | 4 | 6 | 3 | 5 | 2 |
        freebooters | Freebooters/compagnie franche      | Combat    | Land | Land 5/4 | 3 | 5 | 4 | 6 | 1 | isAmphibious
        garrison    | Fortress Guns/batterie de forteresse/batterie de fort | Combat  | Land | Land 3/6, Sea 4/4 | 3 | 7 | 0 | 4 | 9 | isBunker
        militia     | Militia/bataillon de milice/milice | Combat    | Land | Land 2/4 | 2 | 3 | 2 | 2 | 1 |
        cavalry     | Lancers/régiment de lanciers/lanciers | Cavalry   | Land | Land 4/2 | 3 | 6 | 5 | 5 | 3 | canBreakthrough
        guns        | Heavy Guns/batterie lourde/batterie lourde | Artillery | Land | Land 6/1 | 2 | 4 | 2 | 6 | 3 | canAccompanyBreakthrough
        train       | Armoured Train/train blindé/train blindé | Combat    | Land | Land 3/4 | 3 | 6 | 6 | 7 | 9 | isHeavy
        engineers   | Engineers/compagnie du génie/génie | Combat    | Land | Land 3/4 | 2 | 5 | 3 | 5 | 1 | siegeBonus, isAmphibious, isAntiHeavy
        marines     | Marines/bataillon de fusiliers marins/fus. marins | Combat | Land | Land 4/4 | 3 | 6 | 3 | 6 | 1 | isAmphibious
        flak        | Sky Guns/batterie contre-avions/contre-avions | Combat    | Land | Land 1/2, Air 4/4 | 2 | 4 | 2 | 4 | 2 | isAntiAircraft
        column      | Supply Column/colonne de ravitaillement/colonne | Support | Land | Land 0/0 | 1 | 3 | 3 | 3 | 1 | isSupply
        cruiser     | Cruisers/division de croiseurs/croiseur | Combat    | Sea  | Sea 5/5, Land 2/2 | 4 | 6 | 5 | 10 | 0 | isNavalInterceptor
        battleship  | Battleships/division de cuirassés/cuirassé | Combat    | Sea  | Sea 7/6, Land 3/3 | 5 | 7 | 4 | 16 | 0 | isHeavy
        destroyer   | Destroyers/flottille de contre-torpilleurs/contre-torp. | Raider   | Sea  | Sea 4/4 | 2 | 5 | 6 | 6 | 0 | isNavalInterceptor, isAntiSubmarine
        submarine   | Submarines/escadrille de sous-marins/sous-marin | Raider  | Sea  | Sea 5/2 | 2 | 5 | 4 | 6 | 0 | isSubmarine, hasCamouflage
        transport   | Transports/convoi de transport/transport | Transport | Sea  | Sea 1/1 | 2 | 3 | 5 | 4 | 0 | transportCapacity 8, carries Land
        fighter     | Fighters/escadrille de chasse/chasseur | Fighter   | Air  | Air 5/5 | 2 | 6 | 4 | 6 | 0 | isAirInterceptor
        bomber      | Bombers/escadrille de bombardement/bombardier | StrategicBomber | Air | Land 3/1, Air 2/2 | 2 | 5 | 4 | 8 | 0 |
        airship     | Airships/escadre de dirigeables/dirigeable | StrategicBomber | Air | Land 2/1, Sea 2/1, Air 1/2 | 3 | 5 | 7 | 8 | 0 | isHelicopter
        colonel     | -/- | Leader | Land | Land 1/1 | 2 | 5 | 4 | 0 | 0 | leaderRank Star_1
        general     | -/- | Leader | Land | Land 2/2 | 2 | 6 | 4 | 0 | 0 | leaderRank Star_2
        marshal     | -/- | Leader | Land | Land 3/3 | 2 | 7 | 4 | 0 | 0 | leaderRank Star_3, isSupplyDependant no
        king        | -/- | Leader | Land | Land 2/3 | 2 | 8 | 4 | 0 | 0 | leaderRank Monarch, isSupplyDependant no
        captain     | -/- | Leader | Sea  | Sea 1/1  | 2 | 5 | 6 | 0 | 0 | leaderRank Star_1
        admiral     | -/- | Leader | Sea  | Sea 2/2  | 2 | 7 | 6 | 0 | 0 | leaderRank Star_3
        """;

    /// <summary>The background sounds of battles and sieges.</summary>
    public static Record surroundings => new()
    {
        ["landBattleAmbiences"] = new[] { "ambience-land" },
        ["navalBattleAmbiences"] = new[] { "ambience-sea" },
        ["aerialBattleAmbiences"] = new[] { "ambience-air" },
        ["siegeAmbiences"] = new[] { "ambience-siege" },
    };

    public static Record velmar(ScenarioBook book, Record rules) =>
        book.addSide("Velmar", false, "B8352E", "7E1D1B", "F3EEDF", rules);

    public static Record sorrin(ScenarioBook book, Record rules) =>
        book.addSide("Sorrin", false, "1E5292", "123A6B", "F3EEDF", rules);

    public static Record dask(ScenarioBook book, bool neutral, Record rules) =>
        book.addSide("Dask", neutral, "E2A02C", "A86F12", "14211E", rules);

    public static Record neutrals(ScenarioBook book, string name) =>
        book.addSide(name, true, "8A8F86", "62675F", "14211E", []);
}
