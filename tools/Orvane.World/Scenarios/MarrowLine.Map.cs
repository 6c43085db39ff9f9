namespace Orvane.World.Scenarios;

static partial class MarrowLine
{
    const string regions = """
        # name          | ground    | seeds                             | nation   | areas

        # Sorrin, from the northern coast to the Marrow
        Skerrig         | Hills     | 480 -20                           | Sorrin   | Upper Sorrin
        Norholt         | Forest    | 650 -35                           | Sorrin   | Upper Sorrin
        Keldry          | Plain     | 420 125                           | Sorrin   | Upper Sorrin
        Upper Ansel     | Forest    | 560 100                           | Sorrin   | Upper Sorrin
        Grenmoor        | Forest    | 690 115                           | Sorrin   | Upper Sorrin
        Stann Heights   | Mountains | 828 165                           | Sorrin   | Marrow Bank, Heights
        Port Merrow     | Plain     | 400 270                           | Sorrin   | Lower Sorrin
        Ansgate         | Farmland  | 545 235                           | Sorrin   | Lower Sorrin
        Tollen          | Farmland  | 690 260                           | Sorrin   | Lower Sorrin
        Marrowford      | Hills     | 820 320                           | Sorrin   | Marrow Bank
        Vessary         | Farmland  | 505 365                           | Sorrin   | Lower Sorrin
        Corrant         | Plain     | 640 410                           | Sorrin   | Marrow Bank
        Iskerry         | Forest    | 775 455                           | Sorrin   | Marrow Bank
        Cape Ide        | Hills     | 665 655 6, 655 610 -8             | Ide      | The Cape

        # Velmar, behind the Marrow
        Orlen Pass      | Mountains | 980 105                           | Velmar   | Velmar Bank, Heights
        Hethe           | Forest    | 1140 95                           | Velmar   | Heartland
        Brask           | Forest    | 985 265                           | Velmar   | Velmar Bank
        Velm            | Plain     | 1135 260                          | Velmar   | Heartland
        Sallowfield     | Farmland  | 935 415                           | Velmar   | Velmar Bank
        Osterlee        | Plain     | 1100 405                          | Velmar   | Heartland
        Ruden           | Plain     | 1280 345                          | Velmar   | Heartland
        Quellmark       | Hills     | 1190 530                          | Velmar   | Heartland
        Port Aldane     | Plain     | 1030 580                          | Velmar   | Ambry Coast
        Lowmere         | Farmland  | 1240 680                          | Velmar   | Ambry Coast
        Sunderby        | Forest    | 1085 735                          | Velmar   | Ambry Coast
        Marl Fens       | Plain     | 1160 880                          | Velmar   | Ambry Coast
        Tarnwater       | Hills     | 1320 165                          | Tarn     | Eastern Plains
        Greyfell        | Mountains | 1330 -5                           | Tarn     | Eastern Plains, Heights
        Oskar Mines     | Mountains | 1480 90                           | Tarn     | Eastern Plains, Heights
        Farrow          | Farmland  | 1475 300                          | Tarn     | Eastern Plains
        Eastering       | Forest    | 1400 505                          | Velmar   | Eastern Plains

        # The free lands: monks in the north, horsemen in the east, fishermen in the south
        Saint Orlen     | Mountains | 870 -10                           | Orlen    | Free Lands, Heights
        High Garde      | Mountains | 1030 -55                          | Orlen    | Free Lands, Heights
        Uhlgrad         | Plain     | 1620 400                          | Uhl      | Free Lands, Uhl
        Long Grass      | Plain     | 1570 580                          | Uhl      | Free Lands, Uhl
        Red Ford        | Farmland  | 1420 710                          | Uhl      | Free Lands, Uhl
        Salt Steppe     | Plain     | 1590 780                          | Uhl      | Free Lands, Uhl
        South Uhl       | Hills     | 1400 890                          | Uhl      | Free Lands, Uhl
        Saint Ebb       | Farmland  | 745 965 -22, 715 985 -30          | Ebb      | Free Lands, Southern Isles

        # Dask and its islands
        Dunnock         | Plain     | 165 505                           | Dask     | Dask
        Daskar          | Farmland  | 285 560                           | Dask     | Dask
        Hollin          | Forest    | 185 665                           | Dask     | Dask
        Pellan          | Hills     | -75 730 -26, -105 755 -38         | Dask     | Western Isles
        Skarn           | Hills     | 55 55 -30, 30 95 -34              | Dask     | Western Isles
        Corran          | Farmland  | 860 635 -24                       | Dask     | The Cape
        Marrey          | Forest    | 395 905 -26, 420 930 -34          | Dask     | Southern Isles

        # The sea
        Northern Reach  | Open Sea  | 255 60, 280 -60, 120 -75          |          | Northern Sea
        Skarn Deep      | Open Sea  | -110 -40, -140 130, -10 -70       |          | Northern Sea
        Keldry Roads    | Shore Sea | 235 270, 190 200                  | Sorrin   | Northern Sea
        Western Deep    | Open Sea  | -140 400, -150 300, -60 330       |          | Western Sea
        Dunnock Sound   | Shore Sea | 20 570, 10 430                    | Dask     | Western Sea
        Pellan Sea      | Open Sea  | -130 900, 30 800, -215 640, -225 780| Dask     | Western Sea
        Merrow Bay      | Shore Sea | 335 420, 420 470                  | Dask     | Straits
        Ide Strait      | Shore Sea | 470 560, 530 600, 655 538 -22     | Dask     | Straits
        Hollin Sea      | Shore Sea | 260 800, 350 745                  | Dask     | Straits
        Cape Waters     | Shore Sea | 600 770, 520 760                  | Sorrin   | Straits
        Ambry Gulf      | Shore Sea | 860 535, 790 560, 920 600, 735 545 -6| Velmar   | Ambry
        Outer Ambry     | Shore Sea | 850 750, 930 760, 780 740         |          | Ambry
        Sund Water      | Shore Sea | 960 920, 920 850, 880 900         |          | Ambry
        Southern Deep   | Open Sea  | 560 960, 560 1030, 450 1040       |          | Southern Sea
        Marrey Sea      | Open Sea  | 220 960, 240 1030, 350 1045       | Dask     | Southern Sea
        Ebb Passage     | Open Sea  | 880 1030, 760 1060                |          | Southern Sea
        """;

    const string crossings = """
        # The Marrow and the lesser rivers
        Marrowford - Brask            | BigRiver      | RoadBridge
        Marrowford - Sallowfield      | BigRiver      | RailRoadBridge
        Iskerry - Sallowfield         | BigRiver      | Bridge
        Stann Heights - Orlen Pass    | MountainPass  | Road
        Stann Heights - Brask         | BigRiver
        Stann Heights - Saint Orlen   | MountainCrest
        Grenmoor - Stann Heights      | MountainPass  | Road
        Marrowford - Stann Heights    | MountainPass
        Grenmoor - Upper Ansel        | LittleRiver
        Norholt - Skerrig             | LittleRiver
        Tollen - Ansgate              | LittleRiver   | RoadBridge
        Corrant - Vessary             | LittleRiver   | RoadBridge
        Tollen - Corrant              | None          | Road
        Velm - Brask                  | LittleRiver   | RoadBridge
        Hethe - Orlen Pass            | LittleRiver   | RoadBridge
        Osterlee - Sallowfield        | LittleRiver   | RailRoadBridge
        Ruden - Farrow                | LittleRiver   | RoadBridge
        Lowmere - Quellmark           | LittleRiver   | RailRoadBridge
        Sunderby - Port Aldane        | LittleRiver   | RoadBridge
        Eastering - Quellmark         | LittleRiver
        Eastering - Long Grass        | BigRiver      | Bridge
        Lowmere - Red Ford            | BigRiver      | Bridge
        Marl Fens - South Uhl         | BigRiver
        Farrow - Uhlgrad              | BigRiver      | Bridge

        # Heights
        Orlen Pass - Saint Orlen      | MountainCrest
        Orlen Pass - High Garde       | MountainPass
        Hethe - High Garde            | MountainCrest
        Tarnwater - Greyfell          | MountainPass
        Tarnwater - Oskar Mines       | MountainPass  | RailRoad
        Greyfell - Oskar Mines        | MountainCrest
        Hethe - Greyfell              | MountainCrest

        # Velmar's railways
        Velm - Osterlee               | None          | RailRoad
        Velm - Ruden                  | None          | RailRoad
        Velm - Hethe                  | None          | RailRoad
        Ruden - Eastering             | None          | RailRoad
        Ruden - Tarnwater             | None          | RailRoad
        Osterlee - Quellmark          | None          | RailRoad
        Quellmark - Port Aldane       | None          | RailRoad

        # Sorrin's railways
        Port Merrow - Ansgate         | None          | RailRoad
        Ansgate - Vessary             | None          | RailRoad
        Corrant - Iskerry             | None          | RailRoad
        Marrowford - Iskerry          | None          | RailRoad

        # Roads
        Keldry - Port Merrow          | None          | Road
        Keldry - Upper Ansel          | None          | Road
        Keldry - Skerrig              | None          | Road
        Upper Ansel - Ansgate         | None          | Road
        Tollen - Marrowford           | None          | Road
        Sallowfield - Port Aldane     | None          | Road
        Brask - Sallowfield           | None          | Road
        Lowmere - Sunderby            | None          | Road
        Sunderby - Marl Fens          | None          | Road
        Tarnwater - Farrow            | None          | Road
        Uhlgrad - Long Grass          | None          | Road
        Long Grass - Salt Steppe      | None          | Road
        Long Grass - Red Ford         | None          | Road
        Red Ford - South Uhl          | None          | Road
        Dunnock - Daskar              | None          | Road
        Daskar - Hollin               | None          | Road

        # Currents, which matter only when a spring tide runs
        Merrow Bay - Ide Strait       | Sea           | -             | AtoB
        Ide Strait - Cape Waters      | Sea           | -             | AtoB

        # Harbours
        Port Merrow - Keldry Roads    | None          | Port
        Vessary - Merrow Bay          | None          | Port
        Cape Ide - Ide Strait         | None          | Port
        Port Aldane - Ambry Gulf      | None          | Port
        Sunderby - Sund Water         | None          | Port
        Daskar - Ide Strait           | None          | Port
        Dunnock - Keldry Roads        | None          | Port
        Pellan - Pellan Sea           | None          | Port
        Skarn - Northern Reach        | None          | Port
        Corran - Outer Ambry          | None          | Port
        Marrey - Southern Deep        | None          | Port
        Saint Ebb - Southern Deep     | None          | Port

        # Beaches
        Iskerry - Ambry Gulf          | Beach
        Cape Ide - Cape Waters        | Beach
        Skerrig - Northern Reach      | Beach
        Hollin - Hollin Sea           | Beach
        Dunnock - Dunnock Sound       | Beach
        Marl Fens - Sund Water        | Beach
        Saint Ebb - Ebb Passage       | Beach
        Skarn - Skarn Deep            | Beach
        Marrey - Marrey Sea           | Beach

        # The narrow water between the cape and the mainland
        Cape Ide - Corrant            | Strait
        Cape Ide - Iskerry            | Strait
        """;

    const string theatres = """
        The Marrow        | Marrow Bank, Velmar Bank
        The Heights       | Heights
        Sorrin            | Upper Sorrin, Lower Sorrin
        Velmar            | Heartland, Ambry Coast, Eastern Plains
        The Straits       | The Cape, Straits, Ambry, Dask
        The Outer Seas    | Northern Sea, Western Sea, Southern Sea, Western Isles, Southern Isles
        The Free Lands    | Free Lands
        """;

    // The columns are: gold and victory points each turn, what its capture is worth, and how important it is to the computer player.
    const string yields = """
        Ansgate, Tollen, Vessary, Port Merrow                     | 1 0 | 3 | 3
        Keldry, Upper Ansel, Grenmoor, Norholt, Skerrig           | 0 0 | 1 | 1
        Marrowford, Corrant, Iskerry                              | 1 0 | 1 | 4
        Stann Heights                                             | 0 0 | 2 | 3
        Orlen Pass                                                | 0 0 | 5 | 3
        Velm, Osterlee, Ruden, Quellmark, Port Aldane             | 1 0 | 5 | 3
        Sallowfield, Brask                                        | 1 0 | 5 | 4
        Lowmere, Farrow                                           | 0 0 | 2 | 2
        Sunderby, Hethe, Eastering, Tarnwater                     | 0 0 | 2 | 2
        Greyfell, Marl Fens                                       | 0 0 | 4 | 0
        Oskar Mines                                               | 1 0 | 2 | 2
        Dunnock, Hollin                                           | 1 0 | - | 2
        Daskar                                                    | 1 0 | - | 4
        Cape Ide                                                  | 3 0 | 1 | 4
        Corran                                                    | 3 0 | 1 | 4
        Skarn, Pellan, Marrey                                     | 0 0 | - | 1
        Uhlgrad, Red Ford, Saint Ebb                              | 1 0 | 0 1 | 1
        Saint Orlen, High Garde, Long Grass, Salt Steppe, South Uhl | 0 0 | 0 1 | 1
        Ide Strait                                                | 1 0 | - | 4
        Merrow Bay, Cape Waters, Ambry Gulf, Keldry Roads         | 1 0 | - | 3
        Hollin Sea, Dunnock Sound                                 | 1 0 | - | 2
        Pellan Sea, Marrey Sea                                    | 0 0 | - | 1
        """;

    const string structures = """
        # name           | region        | place     | kinds                                   | yield | stake | siege | size
        Velm             | Velm          | 1145 225  | Fortification, Supply, Production       | 2 0   | 5 1   | 0     | Big
        Ruden Field      | Ruden         | 1335 320  | Airport, Production                     | 0 0   | 1     | 1     | Small
        Port Aldane      | Port Aldane   | 1025 545  | Port, Fortification, Supply, Production | 1 0   | 3     | 1     | Medium
        Quell Works      | Quellmark     | 1215 500  | TradingPost, Production                 | 1 0   | 1     | 1     | Medium
        Brask            | Brask         | 1010 235  | TradingPost                             | 1 0   | 0     | 1     | Small
        Orlen Gate       | Orlen Pass    | 965 75    | Fortification                           | 0 0   | 1     | 3     | Small
        Sund Harbour     | Sunderby      | 1050 750  | Port                                    | 1 0   | 1     | 1     | Small
        Lowmere Market   | Lowmere       | 1265 650  | TradingPost                             | 1 0   | 0     | 1     | Small
        Tarn Keep        | Tarnwater     | 1345 130  | Fortification, Supply, Production       | 1 0   | 2     | 3     | Medium
        Oskar Pits       | Oskar Mines   | 1540 55   | TradingPost                             | 1 0   | 1     | 2     | Small

        Ansgate          | Ansgate       | 545 205   | Fortification, Supply, Production       | 6 0   | 5 1   | 0     | Big
        Port Merrow      | Port Merrow   | 355 300   | Port, Fortification, Supply, Production | 3 0   | 3     | 1     | Medium
        Marrow Forts     | Marrowford    | 845 290   | Fortification                           | 0 0   | 2     | 0     | Medium
        Stann Battery    | Stann Heights | 850 130   | Fortification                           | 0 0   | 1     | 2     | Small
        Iskerry Redoubt  | Iskerry       | 815 430   | Fortification                           | 0 0   | 1     | 1     | Small
        Corrant Sheds    | Corrant       | 610 440   | Airport, Production                     | 0 0   | 1     | 1     | Small
        Vessary Quay     | Vessary       | 470 385   | Port, TradingPost                       | 1 0   | 1     | 1     | Small
        Ide Light        | Cape Ide      | 640 610   | Port, Fortification, Supply             | 1 0   | 3 1   | 1     | Medium
        Keldry Fair      | Keldry        | 400 95    | TradingPost                             | 1 0   | 0     | 1     | Small

        Daskar           | Daskar        | 305 525   | Port, Airport, Fortification, Supply, Production | 4 0 | 5 1 | 1     | Big
        Dunnock Mole     | Dunnock       | 140 470   | Port, Production                        | 1 0   | 2     | 2     | Medium
        Hollin Sheds     | Hollin        | 150 690   | Airport                                 | 0 0   | 1     | 1     | Small
        Corran           | Corran        | 862 650   | Port, TradingPost, Supply               | 2 0   | 2     | 2     | Small
        Skarn Roads      | Skarn         | 45 30     | Port, TradingPost, Supply               | 1 0   | 1     | 1     | Small
        Pellan Town      | Pellan        | -70 720   | Port, TradingPost, Supply               | 1 0   | 1     | 1     | Small
        Marrey Bank      | Marrey        | 420 900   | Port, TradingPost, Supply               | 1 0   | 1     | 1     | Small

        # When Velmar lays hands on the free lands, the others grow nervous.
        Orlen Abbey      | Saint Orlen   | 870 -50   | Fortification, Supply                   | 0 0   | 1 3   | 3     | Small
        Uhlgrad          | Uhlgrad       | 1640 370  | Fortification, Supply                   | 2 0   | 2 3   | 4     | Medium
        Red Ford         | Red Ford      | 1390 690  | TradingPost                             | 2 0   | 0     | 1     | Small
        Saint Ebb        | Saint Ebb     | 735 935   | Port, TradingPost, Supply               | 3 0   | 2 2   | 2     | Small

        # Not yet built
        Tollen Field     | unbuilt Sorrin | -        | Airport                                 | 1 0   | 1     | 1     | Small
        """;
}
