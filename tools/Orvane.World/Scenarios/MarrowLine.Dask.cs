using static Orvane.World.Scenarios.CardPen;

namespace Orvane.World.Scenarios;

static partial class MarrowLine
{
    const string ports =
        "Port Merrow, Vessary Quay, Ide Light, Port Aldane, Sund Harbour, Saint Ebb, Daskar, Dunnock Mole, Corran, Skarn Roads, Pellan Town, Marrey Bank";

    /// <summary>Dask's cards bring money, buy and bribe, and help to attack from the sea.</summary>
    static void daskCards(CardPen c)
    {
        c.card("Toll of the Strait | Péage du détroit", "Income", "Economy",
            "1 extra crown for each of these seas you hold: Merrow Bay, Ide Strait, Hollin Sea, Cape Waters. | 1 couronne de plus pour chacune de ces mers que vous tenez : baie de Merrow, détroit d'Ide, mer de Hollin, eaux du Cap.", inHand,
            c.effect("ExtraRegionIncome", set("zone", areas("Straits")), set("extraIncome", 1), set("everyNRegions", 1)));
        c.card("A Good Year | Une bonne année", "Purchase", "Economy",
            "4 to 12 crowns for your treasury. | De 4 à 12 couronnes pour votre trésor.", inHand,
            c.effect("SideIncomeChange", c.onSide("sideId", "Dask"), set("applyToTreasury", true), addBetween(4, 12), thisTurn));
        c.card("Spice and Rubber | Épices et caoutchouc", "Income", "Economy",
            "If you hold Skarn, Pellan or Marrey: for 4 turns one of these islands earns 2 more for whoever holds it. | Si vous tenez Skarn, Pellan ou Marrey : pendant 4 tours, une de ces îles rapporte 2 de plus à qui la tient.",
            when(c.holdingAnyOf("Skarn, Pellan, Marrey")),
            c.effect("SetRegionIncome", c.pick(1, 1), set("regionsSelection", c.regions("Skarn, Pellan, Marrey")), add(2), turns(4)));
        c.card("Run on the Banks | Ruée sur les banques", "Income", "Economy",
            "If you are richer than Velmar: it earns a third less for 2 turns. | Si vous êtes plus riche que Velmar : il gagne un tiers de moins pendant 2 tours.",
            when(c.richerThan("Velmar")),
            c.effect("SideIncomeChange", c.onSide("sideId", "Velmar"), percent(-33), turns(2)));
        c.card("Scrap Merchants | Les ferrailleurs", "Purchase", "Economy",
            "4 crowns for your treasury, or 12 if Vessary Quay has burnt. | 4 couronnes pour votre trésor, ou 12 si le quai de Vessary a brûlé.",
            when(c.burnt("Vessary Quay")), otherwise(c.effect("SideIncomeChange", c.onSide("sideId", "Dask"), set("applyToTreasury", true), add(4), thisTurn)),
            c.effect("SideIncomeChange", c.onSide("sideId", "Dask"), set("applyToTreasury", true), add(12), thisTurn));
        c.card("The Insurers of Daskar | Les assureurs de Daskar", "Purchase", "Economy",
            "Ships cost you a quarter less this turn. | Les navires vous coûtent un quart de moins ce tour.",
            c.effect("SetUnitCost", c.unitsOf("Dask", "cruiser, destroyer, submarine, transport, battleship"), percent(-25), thisTurn));
        c.card("Blockade Decree | Décret de blocus", "Supply", "Economy",
            "For 2 turns no supply comes ashore for Velmar and Sorrin, and each earns 2 crowns less a turn. | Pendant 2 tours, aucun ravitaillement ne débarque pour Velmar et Sorrin, et chacun gagne 2 couronnes de moins par tour.",
            c.effect("BlockPortSupply", c.onSides("sideIds", "Velmar, Sorrin"), turns(2)),
            c.effect("SideIncomeChange", c.onSide("sideId", "Velmar"), add(-2), turns(2)),
            c.effect("SideIncomeChange", c.onSide("sideId", "Sorrin"), add(-2), turns(2)));
        c.card("Dock Strike | Grève des dockers", "NavalMovement", "Movements",
            "The ports of Velmar and Sorrin let nobody in and earn nothing in their next turns. | Les ports de Velmar et de Sorrin n'accueillent personne et ne rapportent rien à leurs prochains tours.",
            c.effect("CloseStructureAccess", c.towns(ports), c.everyone, c.onSides("sideIds", "Velmar, Sorrin"), c.nextTurnsOf("Velmar, Sorrin")),
            c.effect("SetStructureIncome", c.towns(ports), c.everyone, percent(-100), c.nextTurnsOf("Velmar, Sorrin")));
        c.card("Railwaymen's Union | Le syndicat du rail", "DrawCard", "Reinforcements",
            "For 3 turns Velmar's reinforcements come a turn late. | Pendant 3 tours, les renforts de Velmar ont un tour de retard.", fromTurn(1, 14),
            c.effect("DelayReinforcements", c.onSide("sideId", "Velmar"), set("delay", 1), turns(3)));
        c.card("General Strike | Grève générale", "DrawCard", "Economy",
            "Sorrin buys nothing in its next turn. | Sorrin n'achète rien à son prochain tour.",
            c.effect("SkipPhases", set("skippedPhases", new[] { "Purchase" }), c.onSides("sideIds", "Sorrin"), c.nextTurnsOf("Sorrin")));

        c.card("Hired Guns | Fusils à louer", "Purchase", "Reinforcements",
            "If you hold Daskar: for 6 crowns, 2 free companies land there in your next turn. | Si vous tenez Daskar : pour 6 couronnes, 2 compagnies franches y débarquent à votre prochain tour.", once.with(fromTurn(2)).with(when(c.owning(6), c.holding("Daskar"))),
            c.effect("UnitsEnterPlay", c.unitsNamed("Black Lanterns, Saint Ebb's Own"), set("destinationType", "OnSpecifiedStructure"), set("destStructIds", new[] { c.structure("Daskar") })),
            c.effect("SideIncomeChange", c.onSide("sideId", "Dask"), set("applyToTreasury", true), add(-6), thisTurn));
        c.card("The Grey Liner | Le paquebot gris", "DrawCard, Reinforcements", "Reinforcements",
            "A liner full of marines appears in one of your sea regions. | Un paquebot plein de fusiliers marins paraît dans une de vos régions de mer.", once.with(fromTurn(5)),
            c.effect("AddUnitTransporter", c.onSide("sideId", "Dask"), set("transportId", c.unit("The Grey Liner")),
                set("loadedUnits", new[] { c.unit("Liner Marines"), c.unit("Stokers") }), set("destination", inRegions(areas("Straits, Western Sea"), held: true))));
        c.card("Paid to Go Home | Payés pour rentrer", "Supply", "Reinforcements",
            "One militia of Velmar, Sorrin, Orlen or Uhl goes home. It can be raised again. | Une milice de Velmar, de Sorrin, d'Orlen ou d'Uhl rentre chez elle. On pourra la lever de nouveau.",
            c.effect("UnitsRemoved", c.units([.. c.all("Velmar", "militia"), .. c.all("Sorrin", "militia"), .. c.all("Orlen", "militia"), .. c.all("Uhl", "militia")]), c.pick(1, 1), set("staysAvailable", true)));
        c.card("Refit | Radoub", "Supply", "Reinforcements",
            "Up to 3 of your damaged ships are as good as new. | Jusqu'à 3 de vos navires endommagés sont remis à neuf.",
            c.effect("HealUnits", c.unitsOf("Dask", "cruiser, destroyer, submarine, transport, battleship"), c.pick(1, 3), thisPlayerTurn));
        c.card("Fed from the Sea | Nourris par la mer", "Supply", "Reinforcements",
            "Up to 2 of your armies that are cut off get supply and 1 more move this turn. | Jusqu'à 2 de vos armées isolées sont ravitaillées et gagnent 1 point de mouvement ce tour.",
            c.effect("SupplyStackEffect", c.stacks("Dask", "Land"), c.pick(1, 2), thisTurn),
            c.effect("MPChange", c.theSame, thisTurn, add(1), set("moveDomains", new[] { "Land" })));

        c.card("Spring Tide | Grande marée", "LandMovement", "Movements",
            "Until your next turn ships sail only south between Merrow Bay, the Ide Strait and Cape Waters. | Jusqu'à votre prochain tour, on ne navigue que vers le sud entre la baie de Merrow, le détroit d'Ide et les eaux du Cap.",
            c.effect("OneWayConnections", set("action", "Enable"), set("area", "Straits"), c.nextTurnsOf("Velmar, Sorrin")));
        c.card("The Great Storm | La grande tempête", "NavalMovement", "Movements",
            "In their next turns Velmar and Sorrin sail only in these seas: Merrow Bay, Ide Strait, Hollin Sea, Cape Waters, Ambry Gulf, Outer Ambry, Sund Water. | Au prochain tour, Velmar et Sorrin ne naviguent qu'ici : baie de Merrow, détroit d'Ide, mer de Hollin, eaux du Cap, golfe d'Ambry, large d'Ambry, eaux du Sund.",
            c.effect("ForbidDomainMoves", set("action", "Forbid"), set("domains", new[] { "Sea" }), c.onSide("sideId", "Sorrin"), only(areas("Northern Sea, Western Sea, Southern Sea")), c.nextTurnsOf("Sorrin")),
            c.effect("ForbidDomainMoves", set("action", "Forbid"), set("domains", new[] { "Sea" }), c.onSide("sideId", "Velmar"), only(areas("Northern Sea, Western Sea, Southern Sea")), c.nextTurnsOf("Velmar")));
        c.card("Balloon Corps | Corps d'aérostiers", "AerialMovement, LandMovement", "Movements",
            "Reveal hidden units in 3 regions. 2 extra heavy guns count for you in land battles this turn. | Révélez ce qui se cache dans 3 régions. Vous comptez 2 batteries lourdes de plus dans vos batailles sur terre ce tour.",
            c.effect("RevealHiddenUnits", set("numRegions", 3)),
            c.effect("ExtraSupportUnit", set("numberUnits", 2), thisTurn));
        c.card("Long Glasses | Longues-vues", "AerialMovement", "Movements",
            "This turn your scouts find hidden enemies more easily, and your ships and airships are 1 stronger at sea. | Ce tour, vos éclaireurs trouvent mieux les ennemis cachés, et vos navires et dirigeables ont 1 de force en plus en mer.",
            c.effect("DiscoveryRollModifier", c.onSide("sideId", "Dask"), add(-2), thisTurn),
            c.effect("SideAttackChange", c.onSide("targetSide", "Dask"), set("playerRole", "Both"), set("attackDomains", new[] { "Sea" }), add(1), thisTurn));
        c.card("Aces | Les as", "AerialMovement", "Combats",
            "This turn your aircraft and sky guns are 2 stronger in air fights, and against troops and ships in other battles. | Ce tour, vos appareils et vos batteries contre-avions ont 2 de force en plus en combat aérien, et contre troupes et navires dans les autres batailles.",
            c.effect("SideAttackChange", c.onSide("targetSide", "Dask"), set("playerRole", "Both"), set("attackDomains", new[] { "Air" }), add(2), thisTurn));

        c.card("Crossing the T | Barrer le T", "PreNavalBattle", "Combats",
            "Your ships and airships are 2 stronger in the first round. | Vos navires et dirigeables ont 2 de force en plus à la première manche.", inHand,
            c.effect("AttackChange", c.engaged("SideSelf"), c.everyone, set("attackDomains", new[] { "Sea" }), set("battleDomain", "Sea"), add(2), firstRound));
        c.card("Torpedoes Away | Torpilles à l'eau", "PreNavalBattle", "Combats",
            "The enemy loses 2 more steps. | L'ennemi perd 2 pas de plus.",
            c.effect("ExtraBattleLoss", set("targetSide", "SideOpponent"), set("numSteps", 2), thisBattle));
        c.card("Rapid Fire | Tir rapide", "PreNavalBattle, PreGroundBattle", "Combats",
            "2 of your units may fire again when they miss. | 2 de vos unités peuvent tirer de nouveau après un tir manqué.",
            c.effect("ExtraBattleRoll", c.engaged("SideSelf"), c.everyone, set("numExtraRolls", 2), thisBattle));
        c.card("Loaded Dice | Dés pipés", "PreGroundBattle", "Combats",
            "When you attack on land: the next 3 dice show 0, 1 and 2. | Si vous attaquez sur terre : les 3 prochains dés montrent 0, 1 et 2.", once.with(when(attacking)),
            c.effect("ForceBattleDices", set("list", new[] { 0, 1, 2 }), thisBattle));
        c.card("Fog on the Water | Brume sur l'eau", "PreNavalBattle, PreGroundBattle", "Combats",
            "One enemy unit fires on its own side. | Une unité ennemie tire sur les siens.",
            c.effect("FriendlyFire", set("targeSide", "SideOpponent"), thisBattle));
        c.card("Double or Nothing | Quitte ou double", "PreNavalBattle, PreGroundBattle", "VP",
            "Whoever wins this battle gets twice the points for it. Points for ground and fallen units stay the same. | Le vainqueur de cette bataille en reçoit deux fois les points. Ceux du terrain et des unités détruites ne changent pas.",
            c.effect("MultiplyBattleVP", set("multiplier", 2), thisBattle));
        c.card("Back to the Boats | Aux canots", "PreGroundBattle", "Combats",
            "If transports are waiting, your army leaves before the battle. Units with no room aboard are lost. | Si des transports attendent, votre armée part avant la bataille. Les unités sans place à bord sont perdues.",
            c.effect("Retreat", set("domain", "Land"), set("retreatToSea", true), thisBattle));
        c.card("Surgeon on Board | Chirurgien à bord", "PreNavalBattle", "Combats",
            "You ignore 2 panics in this battle, and Admiral Oriane Vey is more likely to survive it. | Vous ignorez 2 paniques dans cette bataille, et l'amirale Oriane Vey a plus de chances d'y survivre.",
            c.effect("CancelBattleDamages", set("damageType", "Panic"), set("numberCanceled", 2), thisBattle),
            c.effect("LeaderSurvivalRollModifier", set("leader", c.unit("Admiral Oriane Vey")), c.onSide("side", "Dask"), add(-3), thisBattle));

        c.card("Bribed Clerks | Commis soudoyés", "DrawCard", "CardsPlay",
            "Velmar and Sorrin each lose a card. | Velmar et Sorrin perdent chacun une carte.",
            c.effect("DiscardOpponentsCards", c.onSides("sideIds", "Velmar"), set("hidden", true), set("number", 1)),
            c.effect("DiscardOpponentsCards", c.onSides("sideIds", "Sorrin"), set("hidden", true), set("number", 1)));
        c.card("The Cabinet Falls | Le cabinet tombe", "DrawCard", "CardsPlay",
            "If they are in play, these enemy cards end for good: The Iron Vote, Treaty of the Passes, Day and Night Shifts, Concrete. | Si elles sont en jeu, ces cartes ennemies prennent fin pour toujours : Le vote de fer, Traité des cols, Jour et nuit, Béton.",
            c.effect("CancelCards", c.cards("The Iron Vote, Treaty of the Passes, Day and Night Shifts, Concrete"), set("alreadyPlayed", true)));
        c.card("Burnt Archives | Archives brûlées", "DrawCard", "CardsPlay",
            "Unless they are in play, these enemy cards are gone for good: New Rifles, The Third Keel, Uhl Rides With Us. | Sauf si elles sont en jeu, ces cartes ennemies disparaissent : Fusils neufs, La troisième quille, Uhl chevauche avec nous.", once,
            c.effect("RemoveCards", c.cards("New Rifles, The Third Keel, Uhl Rides With Us"), set("neverPlayed", true)));

        c.card("Gold for the Governor | De l'or pour le gouverneur", "Supply", "TensionIndex",
            "On a roll of 0 to 5, you gain one of these regions and its port, if no army is there: Saint Ebb, Sunderby, Vessary. | Sur un dé de 0 à 5, vous gagnez une de ces régions et son port, si aucune armée ne s'y tient : Saint-Ebb, Sunderby, Vessary.", once.with(fromTurn(6)),
            onDie(0, 5, c.effect("SetLocationControl", c.onSide("sideId", "Dask"), set("location", inRegions(c.regions("Saint Ebb, Sunderby, Vessary"), free: true)), c.pick(1, 1),
                c.expelledTo("Sorrin: Straits, Velmar: Ambry"))));
        c.card("Ebb Raises Our Flag | Ebb hisse nos couleurs", "DrawCard", "TensionIndex",
            "The island of Saint Ebb joins Dask, but brings no victory points. | L'île de Saint-Ebb rejoint Dask, mais sans apporter de points de victoire.", once.with(fromTurn(4)),
            c.effect("NationSideChange", set("nationId", c.nation("Ebb")), c.onSide("targetSideId", "Dask")));
        c.card("Masters of the Strait | Maîtres du détroit", "DrawCard", "VP",
            "You also win if you hold Corran Isle, the Ide Light, the Iskerry Redoubt and Port Aldane at the end of a turn. | Vous gagnez aussi si vous tenez l'île de Corran, le phare d'Ide, la redoute d'Iskerry et Port Aldane à la fin d'un tour.", once.with(fromTurn(10)),
            c.effect("SetVictoryCondition", set("vcType", "Custom"), set("vcId", c.aim("Masters")), set("action", "Enable"), forGood));
        c.card("Prize Money | Parts de prise", "EndTurn", "VP",
            "1 victory point for every 2 of these seas you hold: Merrow Bay, Ide Strait, Hollin Sea, Cape Waters, Dunnock Sound, Pellan Sea, Western Deep. | 1 point de victoire par paire de mers tenues : baie de Merrow, détroit d'Ide, mer de Hollin, eaux du Cap, passe de Dunnock, mer de Pellan, Grand Large.",
            c.effect("VPChange", c.onSide("targetSideId", "Dask"), set("forRegionsOwned", true), set("regionsToOwn", areas("Straits, Western Sea")), set("everyNRegions", 2), add(1)));
        c.card("Influenza | La grippe", "Supply", "Combats",
            "Three armies, perhaps your own, lose 2 steps each. | Trois armées, peut-être les vôtres, perdent 2 pas chacune.",
            c.effect("InflictLossesOutsideBattle", anyStacks("Land"), c.chance(3, 3), add(2), set("lossDitrib", "LowestMorale")));
        c.card("Talk in the Cafés | Bruits de café", "DrawCard", "TensionIndex",
            "Look at Velmar's cards. The tension rises by 1. | Regardez les cartes de Velmar. La tension monte de 1.",
            c.effect("SeeOpponentsHand", c.onSides("sideIds", "Velmar")), c.effect("TensionIndexChange", add(1)));
    }
}
