using Orvane.Rules;

namespace Orvane.App.Tests;

/// <summary>Opens every page of the menus, as a player who wants to see all of them.</summary>
sealed class MenuWalk(PlayedProgram play)
{
    StageHand hand => play.hand;

    public void walk(Action<string, Screen> seen)
    {
        using (hand.stage.loop.hold())
            play.program.start([]);
        hand.run(.5f);
        see("splash-1");
        hand.run(.8f);
        see("splash-2");
        hand.runUntil(() => hand.stage.screens.top is MainMenu);
        hand.run(.5f);
        see("first");

        page("MainMenu_NewGame", "scenarios");
        hand.click(hand.find<ChoiceList<QV_ScenarioModel>>().content!.children[1]);
        page("NewGame_ChooseSide", "three-sides");
        hand.tap(Keys.Escape);
        hand.run(.5f);
        hand.click(hand.find<ChoiceList<QV_ScenarioModel>>().content!.children[0]);
        hand.click(hand.button(L.str("NewGame_ChooseSide")));
        hand.run(.5f);
        see("sides");
        hand.click(hand.find<Button>(button => button.text.StartsWith(L.str("NewGame_StartAs", "").TrimEnd())));
        hand.runUntil(() => play.program.war is { scene: not null });
        play.playUntil(GamePhaseType.LandMovement);

        hand.tap(Keys.Escape);
        hand.run(.5f);
        see("in-game");
        hand.click(hand.button(L.str("HUD_Save")));
        foreach (string name in (string[])["Rails up to the river", "Été à l'est", new('W', 80)])
        {
            hand.type(name);
            hand.click(hand.button(L.str("Saves_Save")));
            hand.run(.2f);
            hand.tap(Keys.A, control: true);
        }
        see("save");
        hand.click(hand.button(L.str("Menu_Back")));
        hand.run(.5f);
        hand.click(hand.button(L.str("MainMenu_Options")));
        hand.run(.5f);
        see("options-in-game");
        screen("OptionsMenu_Rules", "document");
        hand.tap(Keys.Escape);
        hand.play(() => play.program.backToMainMenu());
        hand.run(.5f);

        page("MainMenu_Load", "load");
        page("MainMenu_Options", "options");
        screen("OptionsMenu_Credits", "credits");
        screen("OptionsMenu_Privacy", "privacy");
        screen("OptionsMenu_Rules", "document-in-menu");
        open(new GUIAchievements(play.program), "achievements");
        open(
            new GUIFileBrowser(
                play.program,
                new(FileBrowserAction.SelectFolder, L.str("FileBrowser_SelectPBEMSavesDir"), L.str("FileBrowser_Select"))
            ),
            "files"
        );
        open(new KeepScreenBox(), "keep-screen");
        open(new KeepWarBox(SavedGames.all()[0]), "keep-war");

        void see(string name) => seen(name, hand.stage.screens.top!);
        void page(string key, string name)
        {
            hand.click(hand.button(L.str(key)));
            hand.run(.5f);
            see(name);
        }
        void screen(string key, string name)
        {
            page(key, name);
            hand.stage.screens.top!.close();
            hand.run(.2f);
        }
        void open(Screen screen, string name)
        {
            hand.stage.screens.push(screen);
            hand.run(.5f);
            see(name);
            screen.close();
        }
    }
}
