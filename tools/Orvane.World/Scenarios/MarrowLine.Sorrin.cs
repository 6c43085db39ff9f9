using static Orvane.World.Scenarios.CardPen;

namespace Orvane.World.Scenarios;

static partial class MarrowLine
{
    /// <summary>All units of a fleet, with its leaders. If only the ships had to leave, the leaders
    /// would be left alone among the enemy.</summary>
    const string afloat = "cruiser, destroyer, submarine, transport, battleship, captain, admiral";

    /// <summary>The fortresses that can belong to Sorrin, also those that it may conquer. Those of the free lands are left out, because the
    /// cards would take a siege of the free lands for one of Sorrin.</summary>
    const string fortresses =
        "Marrow Forts, Iskerry Redoubt, Stann Battery, Ansgate, Port Merrow, Ide Light, Orlen Gate, Tarn Keep, Velm, Port Aldane, Daskar";

    /// <summary>Sorrin's cards help to entrench, to repair and to wait, and to use the battleships when it matters.</summary>
    static void sorrinCards(CardPen c)
    {
        c.card("Spades | Pelles et pioches", "LandMovement", "Combats",
            "Up to 2 of your armies dig deep trenches. They last for 4 turns while the army stands still. | Jusqu'à 2 de vos armées creusent de profondes tranchées. Elles tiennent 4 tours, tant que l'armée ne bouge pas.", inHand,
            c.effect("StackEntrenchment", c.armies("Sorrin"), c.pick(1, 2), set("trenchLevel", "High"), turns(4)));
        c.card("Concrete | Béton", "Supply", "Sieges",
            "For 4 turns, siege strength against Ansgate and your forts on the Marrow is 2 lower. | Pendant 4 tours, la force de siège contre Ansgate et vos forts du Marrow baisse de 2.", inHand,
            c.effect("StructureSiegeModifier", c.towns("Marrow Forts, Iskerry Redoubt, Stann Battery, Ansgate"), c.everyone, add(-2), turns(4)));
        c.card("No Surrender | Pas de reddition", "Supply", "Sieges",
            "One of your fortresses cannot fall until Velmar and Dask have each had a turn. | Une de vos forteresses ne peut tomber avant que Velmar et Dask aient chacun joué leur tour.",
            c.effect("StructureSiegeModifier", c.towns(fortresses), c.pick(1, 1),
                set("preventSiege", true), c.nextTurnsOf("Velmar, Dask")));
        c.card("Mountain Guides | Guides de montagne", "PreGroundBattle", "Combats",
            "When you attack in mountains or hills: the ground does not help the defender. | Si vous attaquez en montagne ou dans les collines : le terrain n'aide pas le défenseur.",
            when(c.onGround("Mountains, Hills"), attacking),
            c.effect("IgnoreTerrainBattleBonuses", set("sides", new[] { "SideSelf", "SideOpponent" }), thisBattle));
        c.card("Level Fire | Tir tendu", "PreGroundBattle", "Combats",
            "When you defend: you fire first. | Si vous défendez : vous tirez en premier.",
            when(defending),
            c.effect("SideShootsFirst", set("side", "SideSelf"), thisBattle));
        c.card("Hold the Line | Tenez la ligne", "PreGroundBattle", "Combats",
            "You lose 2 steps fewer in this battle. | Vous perdez 2 pas de moins dans cette bataille.",
            c.effect("CancelBattleDamages", set("damageType", "StepLoss"), set("numberCanceled", 2), thisBattle));
        c.card("Steady, Now | Du calme", "PreGroundBattle, PreNavalBattle", "Combats",
            "You ignore 3 panics in this battle. | Vous ignorez 3 paniques dans cette bataille.",
            c.effect("CancelBattleDamages", set("damageType", "Panic"), set("numberCanceled", 3), thisBattle));
        c.card("Old Songs | Vieilles chansons", "PreGroundBattle", "Combats",
            "The morale of your units grows by 2 in this battle. | Le moral de vos unités augmente de 2 dans cette bataille.",
            c.effect("MoraleChange", c.engaged("SideSelf"), c.everyone, add(2), set("battleDomain", "Land"), thisBattle));
        c.card("Cracked Barrels | Canons fêlés", "PreGroundBattle", "Combats",
            "The enemy's heavy guns stay out of this battle. | Les batteries lourdes ennemies restent hors de cette bataille.",
            c.effect("IgnoreUnitsForBattle", c.engaged("SideOpponent", "Artillery"), c.everyone, thisBattle));
        c.card("Nightfall | La nuit tombe", "PreGroundBattle", "Combats",
            "This battle has only one round. | Cette bataille n'a qu'une manche.",
            c.effect("SetNumberOfRounds", set("numRounds", 1), thisBattle));
        c.card("Rear Guard | Arrière-garde", "PreGroundBattle", "Combats",
            "Nobody pursues you. It costs you 1 step. | Personne ne vous poursuit. Il vous en coûte 1 pas.",
            c.effect("CancelPursuit", set("exchangeLife", true), set("stepCost", 1), thisBattle));
        c.card("Gone by Morning | Partis avant l'aube", "PreGroundBattle", "Combats",
            "Your army leaves before the battle begins. | Votre armée s'en va avant la bataille.",
            c.effect("Retreat", set("domain", "Land"), thisBattle));

        c.card("The Gap | La brèche", "PreGroundBattle", "Combats",
            "When you attack with lancers: if you win, they may break through. | Si vous attaquez avec des lanciers : en cas de victoire, ils peuvent percer.",
            when(attacking, c.fighting([.. c.all("Sorrin", "cavalry"), .. c.all("Tarn", "cavalry")])),
            c.effect("AllowBreakthrough", thisBattle));
        c.card("Line of Battle | Ligne de file", "PreNavalBattle", "Combats",
            "Your ships and airships are 1 stronger in this battle. | Vos navires et dirigeables ont 1 de force en plus dans cette bataille.", inHand,
            c.effect("AttackChange", c.engaged("SideSelf"), c.everyone, set("attackDomains", new[] { "Sea" }), set("battleDomain", "Sea"), add(1), thisBattle));
        c.card("Weather Gauge | L'avantage du vent", "PreNavalBattle", "Combats",
            "Against Dask: add 3 to your manoeuvre. | Contre Dask : ajoutez 3 à votre manœuvre.",
            when(c.against("Dask")),
            c.effect("NavalManeuverModifier", set("side", "SideSelf"), add(3), thisBattle));
        c.card("The Old Admiral | Le vieil amiral", "PreNavalBattle", "Combats",
            "You ignore 1 lost step in this battle, and no shell finds Admiral Hask. | Vous ignorez 1 perte dans cette bataille, et aucun obus ne trouve l'amiral Hask.",
            c.effect("CancelBattleDamages", set("damageType", "StepLoss"), set("numberCanceled", 1), thisBattle),
            c.effect("NoLeaderSurvivalRoll", set("leader", c.unit("Admiral Hask")), thisBattle));
        c.card("Coastal Guns | Canons de côte", "NavalMovement", "Combats",
            "A fleet of Velmar in one of these seas loses 2 steps: Keldry Roads, Northern Reach, Skarn Deep, Merrow Bay, Ide Strait, Hollin Sea, Cape Waters. | Une flotte de Velmar perd 2 pas dans une de ces mers : rade de Keldry, confins du Nord, fosse de Skarn, baie de Merrow, détroit d'Ide, mer de Hollin, eaux du Cap.",
            c.effect("InflictLossesOutsideBattle", c.stacks("Velmar", "Sea"), c.chance(1, 1), add(2), set("lossDitrib", "Random"),
                set("restrLocation", true), set("location", inRegions(areas("Northern Sea, Straits"))), set("locationChoice", new Record { ["choiceType"] = "NoChoice" })));
        c.card("Minefields | Champs de mines", "NavalMovement", "Movements",
            "Enemy ships leave Keldry Roads and cannot enter in their next turn. | Les navires ennemis quittent la rade de Keldry et ne peuvent y entrer à leur prochain tour.",
            c.effect("AllowUnitsInZone", c.units([.. c.all("Velmar", afloat), .. c.all("Dask", afloat)]),
                set("action", "Forbid"), set("zone", c.regions("Keldry Roads")), c.expelledTo("Velmar: Ambry, Dask: Straits"), c.nextTurnsOf("Velmar, Dask")));
        c.card("Listening Posts | Postes d'écoute", "NavalMovement", "Movements",
            "No submarine can hide near your coast until the next turn begins, and then for as long as a die shows 0 to 4 each turn. | Aucun sous-marin ne peut se cacher près de vos côtes jusqu'au début du prochain tour, puis tant qu'un dé montre 0 à 4 à chaque tour.",
            c.effect("ForbidHiddenUnits", c.units([.. c.all("Dask", "submarine"), .. c.all("Velmar", "submarine")]), set("restrLocation", true), set("location", inRegions(areas("Northern Sea, Straits"))), whileDieShows(0, 4)));
        c.card("The Third Keel | La troisième quille", "Purchase", "Economy",
            "Another battleship can now be built. | Un cuirassé de plus peut désormais être construit.", once.with(fromTurn(5)),
            c.effect("SetUnitProduction", c.unitsNamed("The Long Peace"), set("action", "Start")));

        c.card("Field Hospital | Hôpital de campagne", "Supply", "Reinforcements",
            "Up to 3 of your damaged land units return to full strength. | Jusqu'à 3 de vos unités terrestres qui ont subi des pertes reviennent au complet.",
            c.effect("HealUnits", c.units([.. c.all("Sorrin", "fusiliers, guard, marines, guns, engineers, cavalry, militia, garrison, flak"), .. c.all("Tarn", "infantry, cavalry, militia")]), c.pick(1, 3), thisPlayerTurn));
        c.card("Volunteers from the Cape | Volontaires du Cap", "DrawCard, Reinforcements", "Reinforcements",
            "2 battalions from the Cape join one of your armies. | 2 bataillons du Cap rejoignent une de vos armées.", once.with(fromTurn(4)),
            c.effect("UnitsEnterPlay", c.unitsNamed("Lamp Keepers, Wreckers"), set("destinationType", "OnFriendlyStack"), set("destChoice", "PlayerChoice")));
        c.card("A Field at Tollen | Un terrain à Tollen", "Purchase", "Economy",
            "You lay out an airfield in Tollen, Grenmoor or Norholt, if the region is yours. | Vous aménagez un aérodrome à Tollen, Grenmoor ou Norholt, si la région est à vous.", once,
            c.effect("CreateStructure", set("structId", c.structure("Tollen Field")), set("destMustBeControlled", true), set("regionsSelection", c.regions("Tollen, Grenmoor, Norholt"))));
        c.card("Burning Quays | Quais en flammes", "NavalMovement", "Sieges",
            "If a fortress of yours is besieged: you burn Vessary Quay, and your morale grows by 2 in every battle this turn. | Si une de vos forteresses est assiégée : vous brûlez le quai de Vessary, et votre moral augmente de 2 dans chaque bataille ce tour.",
            once.with(when(c.besieged(fortresses, "Velmar, Dask"))),
            c.effect("RemoveStructures", c.towns("Vessary Quay")),
            c.effect("SideMoraleChange", c.onSide("targetSide", "Sorrin"), set("playerRole", "Both"), add(2), thisTurn));

        c.card("The Iron Vote | Le vote de fer", "Income", "Economy",
            "Parliament grants you 2 crowns a turn for 4 turns. | Le Parlement vous accorde 2 couronnes par tour pendant 4 tours.", inHand,
            c.effect("SideIncomeChange", c.onSide("sideId", "Sorrin"), add(2), turns(4)));
        c.card("The Widows' Fund | Le fonds des veuves", "Purchase", "Economy",
            "6 crowns for your treasury. | 6 couronnes pour votre trésor.",
            c.effect("SideIncomeChange", c.onSide("sideId", "Sorrin"), set("applyToTreasury", true), add(6), thisTurn));
        c.card("Broken Cipher | Chiffre percé", "DrawCard", "CardsPlay",
            "Look at Velmar's cards. | Regardez les cartes de Velmar.",
            c.effect("SeeOpponentsHand", c.onSides("sideIds", "Velmar")));
        c.card("Intercepted Letter | Lettre interceptée", "PreGroundBattle, PreNavalBattle, Siege", "CardsPlay",
            "When you defend: a card your enemy has just played has no effect. | Si vous défendez : une carte que votre ennemi vient de jouer est sans effet.",
            c.effect("CancelPlayedCard"));
        c.card("Committee of Safety | Comité de salut public", "DrawCard", "CardsPlay",
            "If a fortress of yours is besieged: choose a card from your draw pile. | Si une de vos forteresses est assiégée : choisissez une carte dans votre pioche.",
            once.with(when(c.besieged(fortresses, "Velmar, Dask"))),
            c.effect("DrawExtraCards", set("numToDraw", 1), set("choose", true), set("shuffleAfter", true)));
        c.card("Silence on the Wire | Silence sur la ligne", "DrawCard", "CardsPlay",
            "Velmar cannot play cards until its next turn is over. | Velmar ne peut jouer de cartes jusqu'à la fin de son prochain tour.",
            c.effect("ForbidCardPlay", c.onSides("targetSides", "Velmar"), c.nextTurnsOf("Velmar")));
        c.card("False Colours | Fausses couleurs", "LandMovement", "Movements",
            "From now on nobody can tell what your units are. | Désormais, nul ne sait ce que sont vos unités.", once,
            c.effect("ChangeAnonymousUnitsStatus", c.onSide("sideId", "Sorrin"), set("anonymousStatus", "Enable"), forGood));
        c.card("Treaty of the Passes | Traité des cols", "DrawCard", "TensionIndex",
            "At a tension of 6 or more: Velmar may not enter the free lands for 4 turns, and the tension falls by 1. | À une tension de 6 ou plus : Velmar ne peut entrer dans les pays libres pendant 4 tours, et la tension baisse de 1.",
            when(tensionFrom(6)),
            c.effect("ForbidMovesDiplomacy", c.onSide("side", "Velmar"), c.onSide("target", "Free Lands"), set("type", "ForeignRegions"), turns(4)),
            c.effect("TensionIndexChange", add(-1)));
        c.card("The Duke Turns His Coat | Le duc retourne sa veste", "DrawCard", "TensionIndex",
            "If you have more victory points than Velmar, and Dask does not hold Tarnwater: Tarn joins you. Its fortress brings no points. Velmar gets 8 of yours. | Si vous devancez Velmar en points de victoire et si Dask n'a pas Tarnwater : Tarn vous rejoint. Sa forteresse ne vaut aucun point. Velmar reçoit 8 des vôtres.", once.with(fromTurn(8)).with(when(c.leading("Velmar"), c.notHolding("Dask", "Tarnwater"))),
            c.effect("NationSideChange", set("nationId", c.nation("Tarn")), c.onSide("targetSideId", "Sorrin")),
            // The duchy brings land and units. Its points alone must not win the war, so Velmar gets points from Sorrin.
            c.effect("VPChange", c.onSide("targetSideId", "Sorrin"), add(-8)),
            c.effect("VPChange", c.onSide("targetSideId", "Velmar"), add(8)),
            c.effect("DisplayMessage", set("title", "Story_Tarn"), set("content", "Story_Tarn_Text"), set("picture", "story-tarn.png")));
    }
}
