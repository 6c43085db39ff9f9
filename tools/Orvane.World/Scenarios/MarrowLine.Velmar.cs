using static Orvane.World.Scenarios.CardPen;

namespace Orvane.World.Scenarios;

static partial class MarrowLine
{
    /// <summary>Velmar's cards move large armies by rail and help them to attack across the river.</summary>
    static void velmarCards(CardPen c)
    {
        c.card("Forced March | Marche forcée", "LandMovement", "Movements",
            "One of your armies has 2 more moves this turn. | Une de vos armées gagne 2 points de mouvement ce tour.", inHand,
            c.effect("MPChange", c.stacks("Velmar", "Land"), c.pick(1, 1), thisPlayerTurn, add(2), set("moveDomains", new[] { "Land" }), set("mustNotBeLocked", true)));
        c.card("Night Train | Train de nuit", "Supply", "Movements",
            "One of your armies, 10 units at most, arrives by morning in any region of Velmar that is yours and free of enemies. It has fewer moves left there, as after a march. | Une de vos armées (10 unités au plus) rejoint une région de Velmar qui est à vous et sans ennemi. Son mouvement y baisse comme après une marche.",
            c.effect("TeleportUnits", c.stacks("Velmar", "Land", most: 10), c.pick(1, 1),
                set("destination", inRegions(areas("Heartland, Ambry Coast, Velmar Bank, Eastern Plains"), held: true, free: true))));
        c.card("All Lights Green | Tous les feux au vert", "LandMovement", "Movements",
            "Your armoured trains move without limit this turn. | Vos trains blindés se déplacent sans limite ce tour.",
            when(c.onMap(c.all("Velmar", "train"))),
            c.effect("UnlimitedMoves", c.unitsOf("Velmar", "train"), c.everyone, thisPlayerTurn));
        c.card("New Track | Voie nouvelle", "Supply", "Movements",
            "A railway joins Sallowfield and Port Aldane. | Une voie ferrée relie Sallowfield à Port Aldane.", once,
            c.effect("SetConnectionLocomotionType", set("region1Id", c.region("Sallowfield")), set("region2Id", c.region("Port Aldane")), set("newType", "RailRoad"), forGood));
        c.card("Two Columns | Deux colonnes", "LandMovement", "Movements",
            "Two of your armies may attack the same region this turn. The second misses the first round. | Deux de vos armées peuvent attaquer la même région ce tour. La seconde manque la première manche.",
            c.effect("MultiStackAttack", c.pick(1, 1), set("numStacks", 2), set("lateStacksSkipFirstRound", true)));
        c.card("Broken Bridge | Pont rompu", "LandMovement", "Movements",
            "One army of Sorrin cannot move in its next turn. | Une armée de Sorrin ne peut bouger à son prochain tour.",
            c.effect("ImmobilizeUnits", c.armies("Sorrin"), c.pick(1, 1), set("action", "LockMovement"), c.nextTurnsOf("Sorrin")));
        c.card("Mud and Snow | Boue et neige", "LandMovement", "Movements",
            "From November to February: neither troops nor supply can use Sorrin's roads until its next turn is over. | De novembre à février : ni troupes ni ravitaillement ne passent par les routes de Sorrin jusqu'à la fin de son prochain tour.",
            either(inTurns(5, 6), inTurns(11, 12), inTurns(17, 18), inTurns(23, 24)),
            c.effect("ForbidDomainMoves", set("action", "Forbid"), set("domains", new[] { "Land" }), set("restrLocoType", new[] { "Road", "RoadBridge" }),
                c.onSide("sideId", "Sorrin"), only(areas("Upper Sorrin, Lower Sorrin")), c.nextTurnsOf("Sorrin")));
        c.card("Sky Signal | Signal du ciel", "LandMovement, AerialMovement", "Movements",
            "Inspect 2 of Sorrin's stacks. | Examinez 2 piles de Sorrin.",
            c.effect("ExamineOpponentsStacks", c.onSide("sideId", "Sorrin"), set("allStacks", false), set("numStacks", 2)));

        c.card("Pontoon Bridges | Ponts de bateaux", "PreGroundBattle", "Combats",
            "When you attack: the river does not help the defender in this battle. | Si vous attaquez : aucun cours d'eau n'aide le défenseur dans cette bataille.",
            inHand.with(when(attacking)),
            c.effect("CancelConnectionBattleEffect", set("connectionTypes", new[] { "BigRiver", "LittleRiver" }), thisBattle));
        c.card("Drumfire | Feu roulant", "PreGroundBattle", "Combats",
            "With heavy guns in your line: before the battle the enemy loses 2 steps. | Avec une batterie lourde dans vos rangs : avant la bataille, l'ennemi perd 2 pas.",
            when(c.fighting(c.all("Velmar", "guns"))),
            c.effect("InflictLossesBeforeBattle", c.engaged("SideOpponent"), c.everyone, set("numStepLosses", 2), set("damageType", "StepLoss"), set("battleDomain", "Land"), thisBattle));
        c.card("Railway Guns | Canons sur rails", "PreGroundBattle", "Combats",
            "2 extra heavy guns count for you in this battle, or 3 if you have played the card New Track. | Vous comptez 2 batteries lourdes de plus dans cette bataille, ou 3 si vous avez joué la carte Voie nouvelle.",
            when(c.played("New Track")), otherwise(c.effect("ExtraSupportUnit", set("numberUnits", 2), thisBattle)),
            c.effect("ExtraSupportUnit", set("numberUnits", 3), thisBattle));
        c.card("Over the Top | À l'assaut", "PreGroundBattle", "Combats",
            "When you attack: your strength grows by 1 in this battle. | Si vous attaquez : votre force augmente de 1 dans cette bataille.",
            when(attacking),
            c.effect("SideAttackChange", c.onSide("targetSide", "Velmar"), set("playerRole", "Attacker"), set("attackDomains", new[] { "Land" }), add(1), thisBattle));
        c.card("Bayonets | Baïonnettes", "PreGroundBattle", "Combats",
            "Your units are 2 stronger in the first round. | Vos unités ont 2 de force en plus à la première manche.",
            c.effect("AttackChange", c.engaged("SideSelf"), c.everyone, set("attackDomains", new[] { "Land" }), set("battleDomain", "Land"), add(2), firstRound));
        c.card("Ride Them Down | Sabrez les fuyards", "PreGroundBattle", "Combats",
            "If men of Tarn or Uhl fight with you: all your units join the pursuit. | Si des hommes de Tarn ou d'Uhl se battent avec vous : toutes vos unités prennent part à la poursuite.",
            when(c.withNations("Tarn, Uhl")),
            c.effect("AllCombatUnitsPursue", thisBattle));
        c.card("Fresh Horses | Chevaux frais", "PreGroundBattle", "Combats",
            "Your pursuit is 2 stronger. | Votre poursuite a 2 de force en plus.",
            c.effect("PursuitModifier", set("side", "SideSelf"), add(2), thisBattle));
        c.card("Hale Himself | Hale en personne", "PreGroundBattle", "Combats",
            "While Marshal Hale is unhurt: he commands this battle by telephone, and no shell finds him. | Tant que le maréchal Hale est indemne : il dirige cette bataille par téléphone, et aucun obus ne le trouve.",
            once.with(when(c.alive("Marshal Hale"))),
            c.effect("ReplaceLeaderForBattle", set("tempLeader", c.unit("Marshal Hale")), thisBattle),
            c.effect("NoLeaderSurvivalRoll", set("leader", c.unit("Marshal Hale")), thisBattle));
        c.card("Front Page | À la une", "PreGroundBattle", "VP",
            "This battle is worth 2 more victory points. | Cette bataille vaut 2 points de victoire de plus.",
            c.effect("AddToBattleVP", set("addedValue", 2), thisBattle));
        c.card("The Mine | La mine", "Siege", "Sieges",
            "Your siege strength grows by 3. | Votre force de siège augmente de 3.",
            c.effect("SiegeRollModifier", c.onSides("besiegerIds", "Velmar"), add(3)));

        c.card("The Harvest Boys | Les gars de la moisson", "DrawCard, Reinforcements", "Reinforcements",
            "3 new regiments gather at Velm. | 3 nouveaux régiments se rassemblent à Velm.", once.with(fromTurn(3)),
            c.effect("UnitsEnterPlay", c.unitsNamed("Harvest Boys, Mill Hands, Night Shift"), set("destinationType", "OnSpecifiedRegion"),
                set("destRegionId", c.region("Velm")), set("ifRegionOwned", true)));
        c.card("Old Regiments, New Men | Vieux régiments, sang neuf", "DrawCard, Reinforcements", "Reinforcements",
            "Up to 3 destroyed regiments of infantry or levies return to Velm or Tarn Keep at half strength. | Jusqu'à 3 régiments détruits d'infanterie ou de conscrits reviennent à Velm ou au donjon de Tarn, à demi-effectif.",
            c.effect("ReviveUnits", c.unitsOf("Velmar", "levy, infantry"), c.pick(1, 3), c.onSide("sideId", "Velmar"), set("reduced", true),
                set("destination", c.inTowns("Velm, Tarn Keep", held: true)), thisTurn));
        c.card("New Rifles | Fusils neufs", "Supply", "Reinforcements",
            "Up to 2 of your first 3 levy regiments become guards. | Jusqu'à 2 de vos 3 premiers régiments de conscrits deviennent régiments de la garde.", once.with(fromTurn(6)),
            c.effect("ConvertUnits", c.unitsNamed("1st Velmar Levy, 2nd Velmar Levy, 3rd Velmar Levy"), c.pick(1, 2)));

        c.card("War Bonds | Emprunt de guerre", "Purchase", "Economy",
            "8 crowns for your treasury. | 8 couronnes pour votre trésor.", inHand,
            c.effect("SideIncomeChange", c.onSide("sideId", "Velmar"), set("applyToTreasury", true), add(8), thisTurn));
        c.card("Cheap Steel | Acier bon marché", "Purchase", "Economy",
            "Trains and heavy guns cost half this turn. | Trains et batteries lourdes coûtent moitié prix ce tour.",
            c.effect("SetUnitCost", c.unitsOf("Velmar", "train, guns"), percent(-50), thisTurn));
        c.card("Harvest Home | Moissons rentrées", "Income", "Economy",
            "1 extra crown for every 2 regions you hold in the heartland and on the Ambry coast. | 1 couronne de plus par tranche de 2 régions tenues au cœur du pays et sur la côte d'Ambry.",
            c.effect("ExtraRegionIncome", set("zone", areas("Heartland, Ambry Coast")), set("extraIncome", 1), set("everyNRegions", 2)));
        c.card("Day and Night Shifts | Jour et nuit", "Income", "Economy",
            "Quell Works and Oskar Pits each earn 2 more for 3 turns. | Les ateliers de Quell et les puits d'Oskar rapportent chacun 2 de plus pendant 3 tours.",
            c.effect("SetStructureIncome", c.towns("Quell Works, Oskar Pits"), c.everyone, add(2), turns(3)));

        c.card("Spy in Ansgate | Un espion à Ansgate", "DrawCard", "CardsPlay",
            "Look at Sorrin's cards. | Regardez les cartes de Sorrin.",
            c.effect("SeeOpponentsHand", c.onSides("sideIds", "Sorrin")));
        c.card("The Marshal's Map | La carte du maréchal", "DrawCard", "CardsPlay",
            "Look at the top 4 cards of your draw pile and put them in any order. | Regardez les 4 cartes du dessus de votre pioche et mettez-les dans l'ordre voulu.",
            c.effect("ExamineDeck", set("numCards", 4), set("canReorder", true)));
        c.card("Staff College | École de guerre", "DrawCard", "CardsPlay",
            "Draw 2 cards. | Piochez 2 cartes.",
            c.effect("DrawExtraCards", set("numToDraw", 2)));

        c.card("Parade in Velm | Parade à Velm", "NavalMovement", "Combats",
            "If you hold Velm: your morale grows by 1 in every battle this turn. | Si vous tenez Velm : votre moral augmente de 1 dans chaque bataille ce tour.",
            when(c.holding("Velm")),
            c.effect("SideMoraleChange", c.onSide("targetSide", "Velmar"), set("playerRole", "Both"), add(1), thisTurn));
        c.card("Ultimatum | Ultimatum", "DrawCard", "TensionIndex",
            "The tension rises by 2, and you gain 3 victory points. | La tension monte de 2 et vous gagnez 3 points de victoire.",
            c.effect("TensionIndexChange", add(2)),
            c.effect("VPChange", c.onSide("targetSideId", "Velmar"), add(3)));
        c.card("Uhl Rides With Us | Uhl chevauche avec nous", "DrawCard", "TensionIndex",
            "At a tension of 10 or less, if no enemy holds Uhlgrad: the horsemen of Uhl join Velmar, without victory points. The tension rises by 1 for each of their regions. | À une tension de 10 ou moins, si nul ennemi ne tient Uhlgrad : Uhl rejoint Velmar, sans points de victoire. La tension monte de 1 par région apportée.",
            once.with(atTension(6, 10)).with(when(tensionUpTo(10), c.notHolding("Sorrin", "Uhlgrad"), c.notHolding("Dask", "Uhlgrad"))),
            c.effect("NationSideChange", set("nationId", c.nation("Uhl")), c.onSide("targetSideId", "Velmar")),
            c.effect("DisplayMessage", set("title", "Story_Uhl"), set("content", "Story_Uhl_Text"), set("picture", "story-uhl.png")));
    }
}
