using static Orvane.World.Scenarios.CardPen;

namespace Orvane.World.Scenarios;

static partial class FirstSmoke
{
    /// <summary>Writes a card of orders for each turn. The player must play it, and then gets the messages of this turn. Players who did
    /// not follow the last orders, or were beaten, get other messages that suit their situation.</summary>
    static void lessons(ScenarioBook book, CardPen c)
    {
        void orders(int turn, string title, params Record[] messages) => c.card(title, "DrawCard", "CardsPlay",
            "Your orders for this turn. Play this card, and they reach you step by step. | Vos ordres pour ce tour. Jouez cette carte : ils vous parviendront étape par étape.",
            [once.with(onTurn(turn)).with(new() { ["tutorial"] = true, ["playedUponDrawRule"] = true }), .. messages]);

        void ordersIf(Record[] asPlanned, int turn, string title, Record[] always, Record[] planned, Record[] otherwiseSaid) =>
            orders(turn, title, [when(asPlanned), otherwise([.. always, .. otherwiseSaid]), .. always, .. planned]);

        Record say(string title, string text, params Record[] parts) => tell("", title, text, parts);
        Record sayInstead(string title, string text, params Record[] parts) => tell("_Else", title, text, parts);

        Record tell(string version, string title, string text, Record[] parts)
        {
            var (english, french) = ScenarioBook.bothLanguages(title);
            string key = "Lesson_" + ScenarioBook.slug(english).Replace('-', '_');
            book.texts.add(key, english, french);
            (english, french) = ScenarioBook.bothLanguages(text);
            book.texts.add(key + version + "_Text", english, french);
            return c.effect("DisplayMessage", [set("title", key), set("content", key + version + "_Text"), .. parts]);
        }

        Record during(string phase) => set("showPhase", phase);
        Record march(string who, params string[] way)
        {
            string[] regions = [.. way.Select(c.region)];
            return new() { ["highlight"] = "MobileUnit", ["highlightedUnit"] = c.unit(who), ["highlightPath"] = regions, ["regionsToFrame"] = regions };
        }
        Record towards(params string[] places) => set("regionsToFrame", places.Select(c.region).ToArray());
        Record onceMoved(string who) => new() { ["trigger"] = "UnitMoved", ["triggerUnits"] = new[] { c.unit(who) } };
        Record onceIn(string who, string where) => onceMoved(who).with(set("arrivalRegion", c.region(where)));
        Record onceBought = new() { ["trigger"] = "UnitPurchased", ["triggerUnits"] = c.all("Velmar", "").ToList() };
        Record oncePlayed(string card) => new() { ["trigger"] = "CardPlayed", ["triggerCards"] = new[] { book.card(card) } };
        Record picture(string name) => set("picture", $"lesson-{name}.png");
        Record stop = set("blockUI", true);

        c.card("Forced March | Marche forcée", "LandMovement", "Movements",
            "One of your armies has 2 more moves this turn. | Une de vos armées gagne 2 points de mouvement ce tour.", onTurn(3),
            c.effect("MPChange", c.stacks("Velmar", "Land"), c.pick(1, 1), thisPlayerTurn, add(2), set("moveDomains", new[] { "Land" }), set("mustNotBeLocked", true)));
        c.card("War Bonds | Emprunt de guerre", "Purchase", "Economy",
            "8 crowns for your treasury. | 8 couronnes pour votre trésor.", onTurn(4),
            c.effect("SideIncomeChange", c.onSide("sideId", "Velmar"), set("applyToTreasury", true), add(8), thisTurn));
        c.card("The Mine | La mine", "Siege", "Sieges",
            "Your siege strength grows by 3. | Votre force de siège augmente de 3.", onTurn(5),
            c.effect("SiegeRollModifier", c.onSides("besiegerIds", "Velmar"), add(3)));

        // These can be bought in the last two turns.
        c.card("Drumfire | Feu roulant", "PreGroundBattle", "Combats",
            "With heavy guns in your line: before the battle the enemy loses 2 steps. | Avec une batterie lourde dans vos rangs : avant la bataille, l'ennemi perd 2 pas.",
            fromTurn(5).with(when(c.fighting(c.all("Velmar", "guns")))),
            c.effect("InflictLossesBeforeBattle", c.engaged("SideOpponent"), c.everyone, set("numStepLosses", 2), set("damageType", "StepLoss"), set("battleDomain", "Land"), thisBattle));
        c.card("Over the Top | À l'assaut", "PreGroundBattle", "Combats",
            "When you attack: your strength grows by 1 in this battle. | Si vous attaquez : votre force augmente de 1 dans cette bataille.",
            fromTurn(5).with(when(attacking)),
            c.effect("SideAttackChange", c.onSide("targetSide", "Velmar"), set("playerRole", "Attacker"), set("attackDomains", new[] { "Land" }), add(1), thisBattle));
        c.card("Bayonets | Baïonnettes", "PreGroundBattle", "Combats",
            "Your units are 2 stronger in the first round. | Vos unités ont 2 de force en plus à la première manche.", fromTurn(5),
            c.effect("AttackChange", c.engaged("SideSelf"), c.everyone, set("attackDomains", new[] { "Land" }), set("battleDomain", "Land"), add(2), firstRound));
        c.card("Front Page | À la une", "PreGroundBattle", "VP",
            "This battle is worth 2 more victory points. | Cette bataille vaut 2 points de victoire de plus.", fromTurn(5),
            c.effect("AddToBattleVP", set("addedValue", 2), thisBattle));

        // A beginner might lead besiegers away from their town, so they are locked there. They are free in turn 3, because the town may have
        // fallen by then, and its conquerors must be able to march on.
        Record besiegersStay = c.effect("ImmobilizeUnits", c.stacks("Velmar", "Land"), c.everyone, thisTurn,
            set("action", "LockMovement"), set("restZone", true), set("zone", c.regions("Corrant")));

        orders(1, "Orders: Across the River | Ordres : passer le fleuve",
            say("Smoke over the Marrow | De la fumée sur le Marrow",
                "You command Velmar. Behind the river stands Sorrin. To win, hold its town of Corrant at the end of the sixth turn, or have the most victory points.{n}{n}Turn the mouse wheel to zoom, and drag the map to look around. | Vous commandez Velmar. Derrière le fleuve se tient Sorrin. Pour gagner, tenez sa ville de Corrant à la fin du sixième tour, ou ayez le plus de points de victoire.{n}{n}Tournez la molette pour zoomer, et faites glisser la carte pour regarder autour de vous.",
                picture("welcome"), stop),
            say("Your first march | Votre première marche",
                "Drag Marshal Hale and his army over the bridge to Marrowford. The arrow shows the way.{n}{n}An attack needs a leader, and only one army can attack a region. | Faites glisser le maréchal Hale et son armée par le pont jusqu'à Marrowford. Suivez la flèche.{n}{n}Une attaque demande un chef, et une seule armée peut attaquer une région.",
                during("LandMovement"), march("Marshal Hale", "Sallowfield", "Marrowford"), towards("Sallowfield", "Marrowford", "Corrant")),
            say("After the march | Après la marche",
                "When all your units have moved, a button glows at the bottom right: click it to go on. Any army of yours that has met an enemy then fights. | Quand toutes vos unités ont bougé, un bouton brille en bas à droite : cliquez dessus pour continuer. Si une de vos armées a rencontré l'ennemi, elle livre alors bataille.",
                during("LandMovement"), onceIn("Marshal Hale", "Marrowford")),
            // Only one of these two messages is shown.
            sayInstead("After the march | Après la marche",
                "You need not follow the arrows: the orders of each turn begin where your armies stand. Corrant lies west of the river.{n}{n}When all your units have moved, a button glows at the bottom right: click it to go on. | Rien ne vous oblige à suivre les flèches : les ordres de chaque tour partent de là où sont vos armées. Corrant est à l'ouest du fleuve.{n}{n}Quand toutes vos unités ont bougé, un bouton brille en bas à droite : cliquez dessus pour continuer.",
                during("LandMovement"), onceMoved("Marshal Hale")),
            say("How a battle goes | Le cours d'une bataille",
                "A die decides each shot: a hit costs the enemy a step, one of the small squares on its units; a panic sends one of its units out of the line. A side that is routed loses. If nobody is, the side with more lost steps and panics gives way; in a tie the defender stays. After the battle a die can also wound or kill a leader, even the winner's. | Un dé décide de chaque tir : une touche coûte un pas à l'ennemi, un des petits carrés de ses unités ; une panique fait sortir une de ses unités du rang. Un camp en déroute a perdu. Si personne ne l'est, celui qui a le plus de pertes et de paniques cède ; à égalité, le défenseur reste. Après la bataille, un dé peut aussi blesser ou tuer un chef, même celui du vainqueur.",
                during("PreGroundBattle"), set("battlePhase", "Start"), picture("battle"), stop),
            say("Under siege | Le siège",
                "The field is yours, but soldiers still hold the town. Each turn you besiege it, a die decides: it falls when the die shows no more than your siege strength. | Le terrain est à vous, mais des soldats tiennent encore la ville. À chaque tour de siège, un dé décide : elle tombe s'il ne dépasse pas votre force de siège.",
                during("PreSiege"), picture("siege"), stop),
            say("The turn ends | Le tour s'achève",
                "Sorrin plays next, and two weeks pass. In your next turn you can read what has happened: click the list at the top right. | Sorrin joue ensuite, et deux semaines passent. À votre prochain tour, cliquez sur la liste en haut à droite pour lire ce qui s'est passé.",
                during("EndTurn")));

        ordersIf([c.standing("Marshal Hale", "Marrowford")], 2, "Orders: Men and Money | Ordres : des hommes et de l'argent",
            [
                say("A fuller purse | Une bourse mieux garnie",
                    "Your regions and towns pay you crowns each turn. With them you raise new regiments. | Vos régions et vos villes vous versent des couronnes à chaque tour. Avec elles, vous levez de nouveaux régiments.",
                    during("Income"), picture("income")),
                say("Raise a regiment | Levez un régiment",
                    "Drag a regiment from the list to Osterlee. Its price is shown below. | Faites glisser un régiment de la liste vers Osterlee. Son prix figure au-dessous.",
                    during("Purchase"), new()
                    {
                        ["highlight"] = "PurchasableUnit",
                        ["highlightedUnit"] = c.unit("2nd Velmar Infantry"),
                        ["highlightRegion"] = c.region("Osterlee"),
                    }),
                say("They are on their way | En route",
                    "The regiment gathers there and cannot march before next turn. Buy more, or go on. | Le régiment se rassemble sur place et ne pourra pas marcher avant le prochain tour. Achetez encore, ou continuez.",
                    during("Purchase"), onceBought),
            ],
            [
                say("Into the woods | Dans les bois",
                    "Lead Hale to Iskerry, and let Colonel Dray's lancers follow to Marrowford. The button to go on appears when everyone has moved; to leave an army in place, drop it where it stands. | Menez Hale à Iskerry, et que les lanciers du colonel Dray suivent à Marrowford. Le bouton pour continuer paraît quand tous ont bougé ; déposez une armée là où elle est pour qu'elle y reste.",
                    during("LandMovement"), march("Marshal Hale", "Marrowford", "Iskerry"), towards("Sallowfield", "Marrowford", "Iskerry", "Corrant")),
            ],
            [
                besiegersStay,
                sayInstead("Into the woods | Dans les bois",
                    "The roads to Corrant lead through Marrowford and Iskerry. Lead your army there, or on to the town if it is within reach. Colonel Dray's lancers can guard the river behind it. When you are done, click the button at the bottom right. | Les routes de Corrant passent par Marrowford et par Iskerry. Menez-y votre armée, ou droit sur la ville si elle est à portée. Les lanciers du colonel Dray peuvent garder le fleuve derrière votre armée. Quand vous avez fini, cliquez sur le bouton en bas à droite.",
                    during("LandMovement"), towards("Sallowfield", "Marrowford", "Iskerry", "Corrant")),
            ]);

        ordersIf([c.standing("Marshal Hale", "Iskerry"), c.notHolding("Velmar", "Corrant")], 3, "Orders: The Right Moment | Ordres : le bon moment",
            [
                say("Cards | Les cartes",
                    "Cards bend the rules for a moment. Each says when it can be played, and lights up when the time comes. | Les cartes changent les règles pour un instant. Chacune dit quand la jouer, et elle s'illumine le moment venu.",
                    picture("cards"), stop),
                say("Quick march | Au pas de course",
                    "Choose the army that is to attack, on the map or in the list: it gets 2 more moves this turn. Rest the pointer on an army to see its moves. | Choisissez l'armée qui doit attaquer, sur la carte ou dans la liste : elle gagne 2 points de mouvement ce tour. Laissez le pointeur sur une armée pour voir ses points de mouvement.",
                    during("LandMovement"), oncePlayed("Forced March"), towards("Marrowford", "Iskerry", "Corrant")),
            ],
            [
                say("Corrant | Corrant",
                    "Now for the town itself: lead Hale to Corrant, and let the lancers keep Iskerry behind him. A click on the button at the bottom right shows who still awaits orders. | À la ville, maintenant : menez Hale à Corrant, et que les lanciers gardent Iskerry derrière lui. Un clic sur le bouton en bas à droite montre qui attend encore vos ordres.",
                    during("LandMovement"), march("Marshal Hale", "Iskerry", "Corrant")),
            ],
            [
                sayInstead("Corrant | Corrant",
                    "If Corrant is not yours yet, bring your strongest army there, or as near as it can come. An attack needs a leader, and only one army can attack a region. An army that already besieges the town should stay there. If the town is yours, march on: every region with a star brings a victory point. | Si Corrant n'est pas encore à vous, menez-y votre plus forte armée, ou aussi près que possible. Une attaque demande un chef, et une seule armée peut attaquer une région. Une armée qui assiège déjà la ville doit y rester. Si la ville est à vous, continuez : chaque région marquée d'une étoile rapporte un point de victoire.",
                    during("LandMovement"), towards("Marrowford", "Iskerry", "Corrant")),
            ]);

        ordersIf([c.notHolding("Velmar", "Cape Ide")], 4, "Orders: Sea and Sky | Ordres : la mer et le ciel",
            [
                say("The armies rest | Les armées se reposent",
                    "Nobody marches this turn. Your ships and aircraft have work to do. | Personne ne marche ce tour-ci. Vos navires et vos appareils ont à faire.",
                    stop),
                say("Full ahead | En avant toute",
                    "Ships move like armies, from sea to sea. Drag Captain Rede around Cape Ide and into the Ide Strait, where a destroyer of Sorrin waits. | Les navires vont de mer en mer comme les armées sur terre. Faites glisser le capitaine Rede autour du cap d'Ide, jusqu'au détroit d'Ide, où attend un contre-torpilleur de Sorrin.",
                    during("NavalMovement"), march("Captain Rede", "Ambry Gulf", "Outer Ambry", "Ide Strait")),
                say("Fleet against fleet | Flotte contre flotte",
                    "First each side rolls a die for the better position, and good captains help. The side that wins it fires first and, in its own turn, chooses the range. Long range weakens fleets, but not always equally. | D'abord, chaque camp lance un dé pour la meilleure position, et les bons capitaines aident. Le camp qui l'obtient tire le premier et, à son propre tour, choisit la distance. De loin, les flottes sont plus faibles, mais pas toujours autant l'une que l'autre.",
                    during("PreNavalBattle"), set("battlePhase", "Start"), stop),
            ],
            [
                say("Over the lines | Par-dessus les lignes",
                    "Aircraft fly over everything, and bombers come home after their attack. Give the order before they take off: click your aircraft, then your bombers in the panel, then \"Drop bombs\". Now drag them to Cape Ide: a bombed region earns Sorrin less. | Les appareils survolent tout, et les bombardiers rentrent après leur attaque. Donnez l'ordre avant le décollage : cliquez sur vos appareils, sur les bombardiers dans le panneau, puis sur « Bombarder ». Faites-les ensuite glisser vers le cap d'Ide : une région bombardée rapporte moins à Sorrin.",
                    during("AerialMovement"), march("1st Velmar Bombers", "Osterlee", "Sallowfield", "Iskerry", "Cape Ide"), picture("air")),
            ],
            [
                sayInstead("Over the lines | Par-dessus les lignes",
                    "Aircraft fly over everything, and bombers come home after their attack. Give the order before they take off: click your aircraft, then your bombers in the panel, then \"Drop bombs\". Now drag them to Marrowford or Corrant, if Sorrin still holds one of them: a bombed region earns Sorrin less. | Les appareils survolent tout, et les bombardiers rentrent après leur attaque. Donnez l'ordre avant le décollage : cliquez sur vos appareils, sur les bombardiers dans le panneau, puis sur « Bombarder ». Faites-les ensuite glisser vers Marrowford ou Corrant, si Sorrin tient encore l'une des deux : une région bombardée rapporte moins à Sorrin.",
                    during("AerialMovement"), towards("Osterlee", "Marrowford", "Corrant"), picture("air")),
            ]);

        ordersIf([c.holding("Corrant")], 5, "Orders: The Walls of Corrant | Ordres : les murs de Corrant",
            [
                say("Fill the ranks | Regarnissez les rangs",
                    "Spend your crowns now: the next turn is the last. New regiments can march then. A replacement brings one weakened unit back to full strength. An event card comes into your hand at once, and most of them help in battle. | Dépensez vos couronnes maintenant : le prochain tour est le dernier. Les nouveaux régiments pourront alors marcher. Un remplacement remet une unité affaiblie au complet. Une carte événement arrive aussitôt dans votre main, et la plupart aident au combat.",
                    during("Purchase"), set("highlight", "CardBuyButton")),
            ],
            [
                say("Sorrin's last army | La dernière armée de Sorrin",
                    "Corrant is yours, but the war is not over. Unless you already hold Cape Ide, General Vane gathers Sorrin's last army there. Beating it brings victory points, and so does Cape Ide. You have two turns. If you have regiments left to raise, you can now raise them at Corrant too. | Corrant est à vous, mais la guerre n'est pas finie. À moins que vous ne teniez déjà le cap d'Ide, le général Vane y rassemble la dernière armée de Sorrin. La battre rapporte des points de victoire, et le cap d'Ide aussi. Vous avez deux tours. S'il reste des régiments à lever, vous pouvez désormais les lever à Corrant aussi.",
                    towards("Corrant", "Iskerry", "Cape Ide"), stop),
                say("Now or later | Maintenant ou plus tard",
                    "Does Sorrin still hold Cape Ide? Attack now, or gather your armies first and attack next turn. When you are done, click the button at the bottom right. | Sorrin tient encore le cap d'Ide ? Attaquez maintenant, ou rassemblez d'abord vos armées et attaquez au prochain tour. Quand vous avez fini, cliquez sur le bouton en bas à droite.",
                    during("LandMovement"), towards("Corrant", "Iskerry", "Cape Ide")),
            ],
            [
                besiegersStay,
                say("A hole under the wall | Un trou sous le mur",
                    "When you besiege Corrant, play \"The Mine\" before you roll the die. | Quand vous assiégez Corrant, jouez « La mine » avant de lancer le dé.",
                    stop),
                sayInstead("Now or later | Maintenant ou plus tard",
                    "An army already outside Corrant stays there. If you have none there, attack the town now, or come as near as you can: the next turn is the last. When you are done, click the button at the bottom right. | Une armée déjà devant Corrant y reste. Si vous n'en avez pas, attaquez la ville maintenant, ou approchez-vous autant que possible : le prochain tour est le dernier. Quand vous avez fini, cliquez sur le bouton en bas à droite.",
                    during("LandMovement"), towards("Marrowford", "Iskerry", "Corrant")),
            ]);

        ordersIf([c.holding("Corrant")], 6, "Orders: The Last March | Ordres : la dernière marche",
            [
                say("You are ready | À vous de jouer",
                    "The Marrow Line is waiting for you: three sides, four years, and nobody to draw the arrows. There, weigh the defenders, the ground and the river before you attack, and outnumber them two to one if you can. Leave troops behind you: an army cut off from its supply weakens, then dies. Large armies, ships and aircraft cost upkeep each turn. And aircraft on patrol guard your regions during the enemy's turns.{n}{n}You can read the rules at any time, under Options. | La Ligne du Marrow vous attend : trois camps, quatre ans, et personne pour tracer les flèches. Là-bas, pesez les défenseurs, le terrain et le fleuve avant d'attaquer, et attaquez à deux contre un si vous le pouvez. Laissez des troupes derrière vous : une armée coupée de son ravitaillement s'affaiblit, puis meurt. Grandes armées, navires et appareils coûtent un entretien à chaque tour. Et vos appareils en patrouille gardent vos régions pendant les tours ennemis.{n}{n}Les règles se lisent à tout moment : elles sont dans les Options.",
                    during("EndTurn"), picture("end")),
                say("The last crowns | Les dernières couronnes",
                    "Units and replacements that you buy now come too late. But an event card, if one is left, still comes into your hand at once. | Les unités et les remplacements achetés maintenant arrivent trop tard. Mais une carte événement, s'il en reste, arrive encore aussitôt dans votre main.",
                    during("Purchase"), set("highlight", "CardBuyButton")),
            ],
            [
                say("Two more weeks | Encore deux semaines",
                    "Corrant is yours, and this is the last turn. Every region with a star that you still take brings a victory point. If Sorrin's last army holds one of them, attack it with your strongest army. When nothing is left to do, click the button at the bottom right. | Corrant est à vous, et c'est le dernier tour. Chaque région marquée d'une étoile que vous prenez encore rapporte un point de victoire. Si la dernière armée de Sorrin en tient une, attaquez-la avec votre plus forte armée. Quand il n'y a plus rien à faire, cliquez sur le bouton en bas à droite.",
                    during("LandMovement"), towards("Corrant", "Iskerry", "Cape Ide")),
            ],
            [
                besiegersStay,
                sayInstead("Two more weeks | Encore deux semaines",
                    "This is the last turn, and Corrant still holds out. If your army is not yet outside the town, attack now: there is time for one more roll of the die. | C'est le dernier tour, et Corrant tient encore. Si votre armée n'est pas devant la ville, attaquez maintenant : il reste le temps d'un dernier lancer de dé.",
                    during("LandMovement"), towards("Iskerry", "Corrant")),
            ]);
    }
}
