from zipfile import ZipFile, ZipInfo

for orientation in "landscape", "portrait":
    with ZipFile(f"../zvbTemplate_{orientation}.zip", "w") as archive:
        archive.writestr(ZipInfo("Mirovel.xml"), open("book.xml").read())
        archive.writestr(ZipInfo("config.json"), f'{{ "orientation": "{orientation}" }}\n')
