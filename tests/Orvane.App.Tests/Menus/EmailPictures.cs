using Orvane.Rules;

namespace Orvane.App.Tests;

/// <summary>Draws all pages for matches by e-mail, in both languages.</summary>
[Collection("program")]
public class EmailPictures
{
    [Theory, Trait("Category", "Pictures")]
    [InlineData(SystemLanguage.English)]
    [InlineData(SystemLanguage.French)]
    public void Pages(SystemLanguage language)
    {
        using Friend ann = new("Ann", "ann@velm.post"),
            jonas = new("Jonas Reed", "jonas.reed@velm.post"),
            tom = new("", "tom@ferro.post");
        string turn = "";
        int pages = 0;
        draw(
            language,
            ann,
            play => play.begin("Iron spring", name => see("sides" + ++pages, name), jonas, tom),
            play => turn = play.endTurn(name => see("turn-end" + ++pages, name), jonas),
            play =>
            {
                play.openMatches();
                see("sent", play);
            }
        );
        tom.receives(turn);
        draw(language, tom, play =>
        {
            play.openMatches();
            see("not-his", play);
        });
        jonas.receives(turn);
        foreach (string match in (string[])["The long river", "Toll and powder"])
            jonas.receives(turn, match + ".zip", Friend.ofMatch(match));
        File.WriteAllText(Path.Combine(jonas.mail, "Holidays.zip"), "no archive");
        draw(language, jonas, play =>
        {
            play.hand.click(play.hand.button(L.str("MainMenu_Load")));
            see("new", play);
            play.openMatches();
            play.unfold("The long river");
            see("matches", play);
            play.program.program.userProfile.userEmail = "Jonas.Reed@velm.post";
            play.hand.click(play.hand.button(L.str("Email_Look")));
            see("stranger", play);
            play.hand.click(play.hand.button(L.str("MainMenu_Options")));
            see("options", play);
            play.hand.click(play.hand.button(L.str("OptionsMenu_EmailManual")));
            see("manual", play);
        });

        void see(string name, EmailPlay play)
        {
            play.hand.run(.5f);
            Studio.save($"email-{name}-{language}");
        }
    }

    static void draw(SystemLanguage language, Friend friend, params Action<EmailPlay>[] steps) =>
        Studio.play(new(new PictureStore(PathGameData.assetsRoot), GameTheme.theme), hand => friend.sits(
                play =>
                {
                    // Draws only the frames that are saved as pictures.
                    hand.afterFrame = null;
                    foreach (var step in steps)
                        step(play);
                    return "";
                },
                hand,
                language
            ));
}
