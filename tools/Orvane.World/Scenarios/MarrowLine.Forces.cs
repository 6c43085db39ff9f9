namespace Orvane.World.Scenarios;

static partial class MarrowLine
{
    const string forces = """
        # Velmar: many men, and rails to move them
        Sallowfield       | Velmar | Marshal Hale/Maréchal Hale = marshal, Oster Rifles/Fusiliers d'Oster = infantry, Velm Guard/Garde de Velm = guard, 3 levy, 1 guns
        Brask             | Velmar | General Corvin/Général Corvin = general, 2nd Lancers/2e lanciers = cavalry, 1 cavalry, 2 levy
        Osterlee          | Velmar | Colonel Dray/Colonel Dray = colonel, Train No. 4/Train n° 4 = train, 2 levy, 1 engineers
        Velm              | Velmar | King Aldred of Velmar/Roi Aldred de Velmar = king, Palace Guard/Garde du palais = guard, 2 levy
        Orlen Pass        | Velmar | Colonel Stahl/Colonel Stahl = colonel, Orlen Rangers/Chasseurs d'Orlen = infantry, 1 levy
        Port Aldane       | Velmar | Colonel Maris/Colonel Maris = colonel, 1 levy
        Eastering         | Velmar | Colonel Brandt/Colonel Brandt = colonel, 2 levy, 1 cavalry
        Marl Fens         | Velmar | 1 militia
        Lowmere           | Velmar | 1 militia
        in Velm           | Velmar | 1 militia
        in Port Aldane    | Velmar | 1 militia, 1 flak
        in Ruden Field    | Velmar | 2 fighter, 1 bomber
        Ambry Gulf        | Velmar | Captain Rede/Capitaine Rede = captain, 1 cruiser, 2 destroyer, 2 transport
        Tarnwater         | Tarn   | Duke Ottmar of Tarn/Duc Ottmar de Tarn = general, 2 infantry, 1 cavalry
        in Tarn Keep      | Tarn   | 1 militia

        # Sorrin: few men behind good walls, and the best ships
        Marrowford        | Sorrin | General Ansel/Général Ansel = general, Ansgate Fusiliers/Fusiliers d'Ansgate = fusiliers, 5 fusiliers, 1 engineers, 2 guns
        Iskerry           | Sorrin | General Vane/Général Vane = general, 4 fusiliers, 1 guns
        Stann Heights     | Sorrin | Colonel Rooke/Colonel Rooke = colonel, Stann Mountaineers/Montagnards de Stann = fusiliers, 1 fusiliers, 1 guns
        Corrant           | Sorrin | Colonel Keld/Colonel Keld = colonel, 1 fusiliers, 1 cavalry
        Ansgate           | Sorrin | Marshal Thorne/Maréchal Thorne = marshal, Ring Guard/Garde de l'Anneau = guard, 3 fusiliers, 1 engineers
        Port Merrow       | Sorrin | Colonel Ferris/Colonel Ferris = colonel, 1 marines, 2 fusiliers, 1 militia
        Skerrig           | Sorrin | 1 militia
        in Marrow Forts   | Sorrin | 1 garrison
        in Iskerry Redoubt | Sorrin | 1 garrison
        in Stann Battery  | Sorrin | 1 garrison
        in Ansgate        | Sorrin | 2 garrison, 1 flak
        in Port Merrow    | Sorrin | 2 garrison
        in Corrant Sheds  | Sorrin | 1 fighter, 2 airship
        Keldry Roads      | Sorrin | Admiral Hask/Amiral Hask = admiral, The Iron Ring/L'Anneau de fer = battleship, 1 battleship, 1 cruiser, 2 destroyer, 1 transport
        Cape Waters       | Sorrin | Captain Loy/Capitaine Loy = captain, 1 cruiser, 1 destroyer
        Cape Ide          | Ide    | Colonel Morrow/Colonel Morrow = colonel, 2 marines
        in Ide Light      | Ide    | 2 garrison

        # Dask: ships, islands and money to hire the rest
        Daskar            | Dask   | General Quist/Général Quist = general, Diamond Company/Compagnie du Diamant = freebooters, 2 freebooters, 1 guns
        Dunnock           | Dask   | Colonel Ibarr/Colonel Ibarr = colonel, 2 marines
        Hollin            | Dask   | 1 militia, 1 marines
        Corran            | Dask   | Colonel Sava/Colonel Sava = colonel, 1 marines
        Skarn             | Dask   | 1 militia
        Pellan            | Dask   | 1 militia
        Marrey            | Dask   | 1 militia
        in Daskar         | Dask   | 1 garrison, 1 fighter
        in Hollin Sheds   | Dask   | 1 airship, 1 bomber
        Ide Strait        | Dask   | Admiral Oriane Vey/Amirale Oriane Vey = admiral, The Golden Mean/Le Juste Milieu = battleship, 2 cruiser, 2 destroyer, 3 transport
        Dunnock Sound     | Dask   | Captain Reis/Capitaine Reis = captain, 1 cruiser, 1 submarine, 1 destroyer
        Marrey Sea        | Dask   | 1 submarine, 1 destroyer

        # Those who want no part in it
        Saint Orlen       | Orlen  | Abbot Celeste/Abbé Céleste = colonel, 2 militia
        in Orlen Abbey    | Orlen  | 1 garrison
        High Garde        | Orlen  | 1 militia
        Uhlgrad           | Uhl    | Hetman Borak/Hetman Borak = general, 3 cavalry, 1 infantry
        Long Grass        | Uhl    | 1 cavalry
        Red Ford          | Uhl    | Colonel Yel/Colonel Yel = colonel, 1 cavalry, 1 militia
        Salt Steppe       | Uhl    | 1 militia
        in Saint Ebb      | Ebb    | 2 militia

        # Those whom only a card brings
        later | Velmar | Harvest Boys/Gars de la moisson = levy, Mill Hands/Gens des moulins = levy, Night Shift/Équipe de nuit = levy
        later | Velmar | Iron Sleeves/Manches de fer = guard, First Wave/Première vague = guard, Red Lanterns/Lanternes rouges = guard
        later | Sorrin | The Long Peace/La Longue Paix = battleship
        later | Ide    | Lamp Keepers/Gardiens du phare = marines, Wreckers/Naufrageurs = marines
        later | Dask   | Black Lanterns/Lanternes noires = freebooters, Saint Ebb's Own/Ceux de Saint-Ebb = freebooters
        later | Dask   | The Grey Liner/Le Paquebot gris = transport, Liner Marines/Fusiliers du paquebot = marines, Stokers/Chauffeurs = militia

        # What money can buy
        pool | Velmar | 6 levy, 2 infantry, 2 cavalry, 2 guns, 2 train, 1 engineers, 1 flak, 1 fighter, 1 bomber, 1 battleship, 1 cruiser, 1 destroyer, 2 submarine, 1 transport
        pool | Sorrin | 2 fusiliers, 2 cavalry, 1 engineers, 1 flak, 1 garrison, 1 fighter, 1 airship, 1 battleship, 1 cruiser, 1 destroyer, 1 transport
        pool | Dask   | 8 freebooters, 5 marines, 1 militia, 3 guns, 1 engineers, 1 flak, 1 fighter, 1 bomber, 1 airship, 1 battleship, 2 cruiser, 1 destroyer, 1 submarine, 1 transport
        """;

    const string reinforcements = """
        # turn | nation | where to | who
        2  | Velmar | Velm              | 2 levy
        3  | Sorrin | Ansgate           | 2 fusiliers, 1 column
        3  | Velmar | Osterlee          | Train No. 9/Train n° 9 = train
        3  | Sorrin | Ansgate           | Colonel Pryce/Colonel Pryce = colonel
        4  | Velmar | Velm              | Colonel Lorne/Colonel Lorne = colonel
        4  | Dask   | in Daskar         | 1 freebooters
        5  | Sorrin | Ansgate           | Colonel Nessa Hull/Colonelle Nessa Hull = colonel
        6  | Velmar | Velm              | Colonel Ada Brenk/Colonelle Ada Brenk = colonel
        8  | Sorrin | Ansgate           | Colonel Odell/Colonel Odell = colonel
        9  | Velmar | Velm              | Colonel Grau/Colonel Grau = colonel
        5  | Dask   | Dunnock           | Colonel Ines Moro/Colonelle Ines Moro = colonel
        5  | Velmar | Velm              | General Ilse Harrow/Générale Ilse Harrow = general, 2 levy, 1 guns
        6  | Sorrin | area Lower Sorrin | General Maud Elling/Générale Maud Elling = general, 2 fusiliers
        7  | Dask   | Ide Strait        | 1 cruiser, 1 transport
        8  | Dask   | in Daskar         | Colonel Vidal/Colonel Vidal = colonel
        8  | Velmar | Velm              | 2 levy
        9  | Sorrin | Keldry Roads      | The Level Line/La Ligne égale = battleship
        10 | Dask   | in Daskar         | General Tomas Ferro/Général Tomas Ferro = general, 2 freebooters
        12 | Velmar | Velm              | 3 levy, 1 bomber
        13 | Sorrin | in Corrant Sheds  | 1 bomber
        14 | Dask   | Dunnock Sound     | 2 submarine
        16 | Velmar | Ruden             | Land Cruiser Company/Compagnie de cuirassés terrestres = train, 2 levy
        17 | Sorrin | area Lower Sorrin | 2 fusiliers, 1 guns
        18 | Dask   | in Daskar         | 2 marines, 1 fighter

        # When the free lands grow afraid, some of their sons take the side that was attacked.
        11 | Sorrin | Stann Heights     | The Orlen Ski Company/Compagnie de skieurs d'Orlen = fusiliers | tension 8
        15 | Sorrin | area Lower Sorrin | Riders of the Long Grass/Cavaliers des Hautes Herbes = cavalry | tension 10
        """;

    // These rows must stay after all others: units are numbered in the order of the rows, and saved wars use these numbers.
    const string secondPool = """
        pool | Velmar | 4 levy, 2 infantry, 1 cavalry, 2 militia
        pool | Sorrin | 3 fusiliers, 1 cavalry, 6 militia
        pool | Dask   | 4 freebooters, 2 marines, 4 militia, 1 battleship, 2 cruiser, 1 transport
        """;

    // These units were added still later, so that players with money can also buy soldiers late in the war.
    const string thirdPool = """
        pool | Velmar | 3 levy, 3 infantry, 2 cavalry
        pool | Sorrin | 4 fusiliers, 3 cavalry
        """;

    // An army without a leader cannot attack, so every leader who falls has a successor.
    const string successors = """
        later | Dask | General Leonor Sabat/Générale Leonor Sabat = general, Colonel Duarte/Colonel Duarte = colonel, Colonel Renn/Colonel Renn = colonel, Colonel Amaro/Colonel Amaro = colonel
        later | Velmar | General Varrow/Général Varrow = general, Colonel Haber/Colonel Haber = colonel, Colonel Tamm/Colonel Tamm = colonel, Colonel Wenk/Colonel Wenk = colonel
        later | Sorrin | General Castor Vine/Général Castor Vine = general, Colonel Sayer/Colonel Sayer = colonel, Colonel Dunne/Colonel Dunne = colonel, Colonel Bray/Colonel Bray = colonel
        """;

    // Garrisons for the ports on Dask's islands, against landings.
    const string harbourGuards = """
        in Daskar       | Dask | 2 garrison
        in Dunnock Mole | Dask | 1 garrison
        """;

    // More units for Dask's first landings, because strong opponents guard their coasts.
    const string firstWave = """
        Daskar | Dask | 2 marines
        """;

    // Late in the war Dask has more regiments on its islands than officers to lead them.
    const string lateOfficers = """
        10 | Dask   | Dunnock   | Colonel Pires/Colonel Pires = colonel
        13 | Dask   | Dunnock   | General Ana Teles/Générale Ana Teles = general
        16 | Velmar | Velm      | Colonel Rusk/Colonel Rusk = colonel
        17 | Dask   | in Daskar | Colonel Sorell/Colonel Sorell = colonel
        """;

    const string successions = """
        General Quist       | General Leonor Sabat
        Colonel Ibarr       | Colonel Duarte
        Colonel Sava        | Colonel Renn
        General Tomas Ferro | Colonel Amaro
        General Corvin      | General Varrow
        Colonel Dray        | Colonel Haber
        Colonel Stahl       | Colonel Tamm
        Colonel Brandt      | Colonel Wenk
        General Ansel       | General Castor Vine
        Colonel Rooke       | Colonel Sayer
        Colonel Keld        | Colonel Dunne
        Colonel Ferris      | Colonel Bray
        """;

    const string conversions = """
        1st Velmar Levy | Iron Sleeves
        2nd Velmar Levy | First Wave
        3rd Velmar Levy | Red Lanterns
        """;
}
