# The package for tills, as cpack makes it in the build folder.
include(${CMAKE_CURRENT_LIST_DIR}/version.cmake)
# What the program is linked with, cpack finds by itself.
file(STRINGS ${CMAKE_CURRENT_LIST_DIR}/packages needed REGEX "^till +[^ ]+$")
list(TRANSFORM needed REPLACE "^till +" "")
list(JOIN needed ", " needed)

set(CPACK_GENERATOR DEB)
set(CPACK_CMAKE_GENERATOR Ninja)
set(CPACK_INSTALL_CMAKE_PROJECTS ".;shop;ALL;/")
set(CPACK_PACKAGING_INSTALL_PREFIX /usr)
set(CPACK_PACKAGE_NAME shop)
set(CPACK_PACKAGE_VERSION ${version})
set(CPACK_PACKAGE_FILE_NAME shop)
set(CPACK_PACKAGE_CONTACT Corvane)
set(CPACK_PACKAGE_DESCRIPTION "Corvane云店会员管理收银系统")
set(CPACK_DEBIAN_FILE_NAME DEB-DEFAULT)
set(CPACK_DEBIAN_PACKAGE_SECTION misc)
set(CPACK_DEBIAN_PACKAGE_SHLIBDEPS ON)
# From Debian 13 on, the plug-in that reads the pictures has a package of its own.
set(CPACK_DEBIAN_PACKAGE_DEPENDS "${needed}, qt6-svg-plugins | libqt6svg6 (<< 6.7)")
set(CPACK_DEBIAN_PACKAGE_RECOMMENDS cups)
