namespace Orvane.Rules;

/// <summary>The culture name and the months of each language. The program runs without the system's culture data, so that dates look the
/// same on every machine. The names of the months have the form that is used after the number of a day.</summary>
public static class Languages
{
    sealed record Entry(string culture, string[] months);

    static readonly Dictionary<SystemLanguage, Entry> all = """
        Afrikaans|af-ZA|Januarie,Februarie,Maart,April,Mei,Junie,Julie,Augustus,September,Oktober,November,Desember
        Arabic|ar|يناير,فبراير,مارس,أبريل,مايو,يونيو,يوليو,أغسطس,سبتمبر,أكتوبر,نوفمبر,ديسمبر
        Basque|eu-ES|urtarrila,otsaila,martxoa,apirila,maiatza,ekaina,uztaila,abuztua,iraila,urria,azaroa,abendua
        Belarusian|be-BY|студзеня,лютага,сакавіка,красавіка,мая,чэрвеня,ліпеня,жніўня,верасня,кастрычніка,лістапада,снежня
        Bulgarian|bg-BG|януари,февруари,март,април,май,юни,юли,август,септември,октомври,ноември,декември
        Catalan|ca-ES|de gener,de febrer,de març,d’abril,de maig,de juny,de juliol,d’agost,de setembre,d’octubre,de novembre,de desembre
        Chinese|zh-CN|一月,二月,三月,四月,五月,六月,七月,八月,九月,十月,十一月,十二月
        Czech|cs-CZ|ledna,února,března,dubna,května,června,července,srpna,září,října,listopadu,prosince
        Danish|da-DK|januar,februar,marts,april,maj,juni,juli,august,september,oktober,november,december
        Dutch|nl-NL|januari,februari,maart,april,mei,juni,juli,augustus,september,oktober,november,december
        English|en-GB|January,February,March,April,May,June,July,August,September,October,November,December
        Estonian|et-EE|jaanuar,veebruar,märts,aprill,mai,juuni,juuli,august,september,oktoober,november,detsember
        Faroese|fo-FO|januar,februar,mars,apríl,mai,juni,juli,august,september,oktober,november,desember
        Finnish|fi-FI|tammikuuta,helmikuuta,maaliskuuta,huhtikuuta,toukokuuta,kesäkuuta,heinäkuuta,elokuuta,syyskuuta,lokakuuta,marraskuuta,joulukuuta
        French|fr-FR|janvier,février,mars,avril,mai,juin,juillet,août,septembre,octobre,novembre,décembre
        German|de-DE|Januar,Februar,März,April,Mai,Juni,Juli,August,September,Oktober,November,Dezember
        Greek|el-GR|Ιανουαρίου,Φεβρουαρίου,Μαρτίου,Απριλίου,Μαΐου,Ιουνίου,Ιουλίου,Αυγούστου,Σεπτεμβρίου,Οκτωβρίου,Νοεμβρίου,Δεκεμβρίου
        Hebrew|he-IL|ינואר,פברואר,מרץ,אפריל,מאי,יוני,יולי,אוגוסט,ספטמבר,אוקטובר,נובמבר,דצמבר
        Hungarian|hu-HU|január,február,március,április,május,június,július,augusztus,szeptember,október,november,december
        Icelandic|is-IS|janúar,febrúar,mars,apríl,maí,júní,júlí,ágúst,september,október,nóvember,desember
        Indonesian|id-ID|Januari,Februari,Maret,April,Mei,Juni,Juli,Agustus,September,Oktober,November,Desember
        Italian|it-IT|gennaio,febbraio,marzo,aprile,maggio,giugno,luglio,agosto,settembre,ottobre,novembre,dicembre
        Japanese|ja-JP|1月,2月,3月,4月,5月,6月,7月,8月,9月,10月,11月,12月
        Korean|ko-KR|1월,2월,3월,4월,5월,6월,7월,8월,9월,10월,11월,12월
        Latvian|lv-LV|janvāris,februāris,marts,aprīlis,maijs,jūnijs,jūlijs,augusts,septembris,oktobris,novembris,decembris
        Lithuanian|lt-LT|sausio,vasario,kovo,balandžio,gegužės,birželio,liepos,rugpjūčio,rugsėjo,spalio,lapkričio,gruodžio
        Norwegian|nb-NO|januar,februar,mars,april,mai,juni,juli,august,september,oktober,november,desember
        Polish|pl-PL|stycznia,lutego,marca,kwietnia,maja,czerwca,lipca,sierpnia,września,października,listopada,grudnia
        Portuguese|pt-PT|janeiro,fevereiro,março,abril,maio,junho,julho,agosto,setembro,outubro,novembro,dezembro
        Romanian|ro-RO|ianuarie,februarie,martie,aprilie,mai,iunie,iulie,august,septembrie,octombrie,noiembrie,decembrie
        Russian|ru-RU|января,февраля,марта,апреля,мая,июня,июля,августа,сентября,октября,ноября,декабря
        SerboCroatian|sr|јануар,фебруар,март,април,мај,јун,јул,август,септембар,октобар,новембар,децембар
        Slovak|sk-SK|januára,februára,marca,apríla,mája,júna,júla,augusta,septembra,októbra,novembra,decembra
        Slovenian|sl-SI|januar,februar,marec,april,maj,junij,julij,avgust,september,oktober,november,december
        Spanish|es-ES|enero,febrero,marzo,abril,mayo,junio,julio,agosto,septiembre,octubre,noviembre,diciembre
        Swedish|sv-SE|januari,februari,mars,april,maj,juni,juli,augusti,september,oktober,november,december
        Thai|th-TH|มกราคม,กุมภาพันธ์,มีนาคม,เมษายน,พฤษภาคม,มิถุนายน,กรกฎาคม,สิงหาคม,กันยายน,ตุลาคม,พฤศจิกายน,ธันวาคม
        Turkish|tr-TR|Ocak,Şubat,Mart,Nisan,Mayıs,Haziran,Temmuz,Ağustos,Eylül,Ekim,Kasım,Aralık
        Ukrainian|uk-UA|січня,лютого,березня,квітня,травня,червня,липня,серпня,вересня,жовтня,листопада,грудня
        Vietnamese|vi-VN|tháng 1,tháng 2,tháng 3,tháng 4,tháng 5,tháng 6,tháng 7,tháng 8,tháng 9,tháng 10,tháng 11,tháng 12
        ChineseSimplified|zh-Hans|一月,二月,三月,四月,五月,六月,七月,八月,九月,十月,十一月,十二月
        ChineseTraditional|zh-Hant|1月,2月,3月,4月,5月,6月,7月,8月,9月,10月,11月,12月
        """.Split('\n').Select(line => line.Split('|')).ToDictionary(
        cells => Enum.Parse<SystemLanguage>(cells[0]),
        cells => new Entry(cells[1], cells[2].Split(','))
    );

    public static string monthName(SystemLanguage language, int month) =>
        (all.GetValueOrDefault(language) ?? all[SystemLanguage.English]).months[month - 1];

    /// <summary>Writes the number of a day in a date. In French the first day of a month is written "1er".</summary>
    public static string dayOfMonth(SystemLanguage language, int day) => language == SystemLanguage.French && day == 1 ? "1er" : $"{day}";

    /// <summary>The language of a culture name such as fr_FR.UTF-8 or fr-CA. English when the game does not know the language.</summary>
    public static SystemLanguage spokenIn(string cultureName)
    {
        string[] parts = cultureName.Split('.', '@')[0].Split('-', '_');
        foreach (var (language, entry) in all)
            if (entry.culture.Split('-')[0] == parts[0])
                return language;
        return parts[0] is "no" or "nn" ? SystemLanguage.Norwegian : SystemLanguage.English;
    }
}
